/*
 * Describes a bearded scholar in robe and pointed hat as a static SampleModel, whose function
 * dresses a Person bone by bone and returns the finished model.
 */
#include "tools/SampleAssets/SampleModel.h"
#include "tools/SampleAssets/people/Person.h"

namespace game {

static const SampleModel scholar("npcs/scholar/Scholar", [] {
    Build b;
    b.clothes = rgb(0x3E5C8A), b.trousers = rgb(0x2F3E5C), b.boots = rgb(0x4A3020);
    b.chest = 0.21f, b.belly = 0.2f, b.limb = 0.078f;
    const Color robe = rgb(0x3E5C8A), gold = rgb(0xE3B94C), white = rgb(0xEDEAE2);
    Person p(b);
    p.addHair(white);
    p.on("Bip01 Head");
    p.at({0, b.head * 0.1f, b.head * 0.4f}, {10, 0, 0}, b.head); // a beard
    p.loft({{-0.42f, 0.06f, 0.05f}, {-0.15f, 0.2f, 0.1f}, {0.08f, 0.27f, 0.1f}}, 8, white);
    p.at({}, {-6, 0, 0}, b.head); // a pointed hat
    p.loft({{0.78f, 0.8f, 0.76f}, {0.84f, 0.56f, 0.54f}, {1.2f, 0.3f, 0.29f}, {1.6f, 0.06f, 0.06f}}, 10,
           robe);
    // The band is wider than the hat beneath, 0.59 against 0.56 at its lower edge and 0.53 against
    // about 0.5 at its upper one; otherwise the hat would hide it.
    p.loft({{0.84f, 0.59f, 0.57f}, {0.93f, 0.53f, 0.51f}}, 10, gold);
    p.on("Bip01 Spine");
    p.addSkirt(0.4f, 1.4f, robe);
    p.addBelt(gold);
    p.on("Bip01 R Hand"); // the glass through which he looks at things
    p.at({0, -0.06f, 0.1f}, {80, 0, 0});
    p.loft({{-0.1f, 0.018f, 0.018f}, {0.12f, 0.018f, 0.018f}}, 6, rgb(0x6A4327));
    p.at({0, -0.04f, 0.3f}, {0, 0, 0});
    p.loft({{-0.015f, 0.1f, 0.1f}, {0.015f, 0.1f, 0.1f}}, 12, gold);
    p.loft({{-0.02f, 0.08f, 0.08f}, {0.02f, 0.08f, 0.08f}}, 12, rgb(0xBFE6F5));
    // Short steps suit the robe: walking swings the thighs by 18.2 instead of 26.
    return p.finish({.stride = 0.7f});
});

} // namespace game
