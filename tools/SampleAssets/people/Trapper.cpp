/*
 * Describes a trapper in furs as a static SampleModel, whose function dresses a Person bone by
 * bone and returns the finished model.
 */
#include "tools/SampleAssets/SampleModel.h"
#include "tools/SampleAssets/people/Person.h"

namespace game {

static const SampleModel trapper("npcs/trapper/Trapper", [] {
    Build b;
    b.clothes = rgb(0x8A6B45), b.trousers = rgb(0x55452F), b.boots = rgb(0x3E2B1E);
    b.chest = 0.26f, b.belly = 0.25f;
    const Color fur = rgb(0xA9A39A), darkFur = rgb(0x6E675F), leather = rgb(0x5B3B26), bone = rgb(0xF0E6CF);
    Person p(b);
    p.on("Bip01 Head");
    p.at({0, b.head * 0.14f, b.head * 0.4f}, {8, 0, 0}, b.head); // a short beard
    p.loft({{-0.32f, 0.14f, 0.08f}, {-0.1f, 0.3f, 0.12f}, {0.08f, 0.3f, 0.1f}}, 8, rgb(0x8C4A26));
    p.at({}, {-4, 0, 0}, b.head); // a cap of fur with ears
    p.loft({{0.6f, 0.6f, 0.57f}, {0.8f, 0.63f, 0.6f}}, 10, darkFur);
    p.loft({{0.8f, 0.56f, 0.53f}, {1.0f, 0.44f, 0.42f}, {1.1f, 0.2f, 0.2f}}, 10, fur);
    p.on("Bip01 Spine");
    p.addSkirt(0.24f, 1.35f, rgb(0x8A6B45));
    p.addBelt(leather);
    // No head size is given here, unlike for beard and cap, so the numbers of the pelt are plain
    // lengths.
    p.at({0, b.torso * 0.92f, 0}); // a wolf's pelt around his shoulders
    p.loft({{-0.2f, 0.36f, 0.29f}, {-0.06f, 0.33f, 0.27f}, {0.02f, 0.2f, 0.18f}}, 12, fur);
    // Three teeth hang at -0.09, 0 and 0.09. The turn by 180 points their thin ends down, and
    // belly + 0.02 keeps them in front of the body.
    for (const float side : {-1.0f, 0.0f, 1.0f}) { // and teeth on a string
        p.at({side * 0.09f, b.torso * 0.66f, b.belly + 0.02f}, {180, 0, 0});
        p.loft({{0, 0.035f, 0.03f}, {0.09f, 0.006f, 0.006f}}, 5, bone);
    }
    return p.finish();
});

} // namespace game
