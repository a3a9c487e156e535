/*
 * Describes a stout storekeeper with cap, waistcoat and book as a static SampleModel, whose
 * function dresses a Person bone by bone and returns the finished model.
 */
#include "tools/SampleAssets/SampleModel.h"
#include "tools/SampleAssets/people/Person.h"

namespace game {

static const SampleModel storekeeper("npcs/storekeeper/Storekeeper", [] {
    Build b;
    b.clothes = rgb(0xF1EBDD), b.trousers = rgb(0x3F4A63), b.boots = rgb(0x4A3020);
    b.chest = 0.25f, b.belly = 0.29f, b.hips = 0.23f;
    const Color velvet = rgb(0x6B3F78), brass = rgb(0xD9A93F), grey = rgb(0xC9C6BE);
    Person p(b);
    p.on("Bip01 Head");
    p.at({0, b.head * 0.26f, b.head * 0.46f}, {}, b.head); // a moustache
    p.loft({{0, 0.2f, 0.05f}, {0.07f, 0.26f, 0.07f}, {0.11f, 0.08f, 0.05f}}, 8, grey);
    p.at({}, {-4, 0, 0}, b.head); // a flat cap
    p.loft({{0.7f, 0.54f, 0.5f}, {0.8f, 0.55f, 0.51f}}, 10, brass);
    p.loft({{0.8f, 0.58f, 0.55f}, {0.92f, 0.66f, 0.62f}, {1.06f, 0.4f, 0.38f}}, 10, velvet);
    p.on("Bip01 Spine"); // a waistcoat with buttons
    p.box({0, b.torso * 0.38f, b.belly * 0.92f}, {b.belly * 1.5f, b.torso * 0.85f, 0.06f}, velvet, 0.75f);
    // The heights are shares of the torso, so at 0.46 the lowest button sits at 0.069. The added
    // 0.04 brings them out in front of the velvet.
    for (const float height : {0.15f, 0.35f, 0.55f}) {
        p.box({0, b.torso * height, b.belly * 0.92f + 0.04f}, {0.04f, 0.04f, 0.02f}, brass);
    }
    p.addBelt(rgb(0x4A3020));
    p.on("Bip01 L Hand"); // his book of all that is in store
    p.at({0, -0.06f, 0.06f}, {60, 0, 0});
    p.box({}, {0.26f, 0.07f, 0.34f}, rgb(0x9C3B32));
    // The pages are narrower than the cover but shifted, so they stick out on one side: 0.015 +
    // 0.125 is 0.14 against 0.13.
    p.box({0.015f, 0, 0}, {0.25f, 0.05f, 0.32f}, rgb(0xF6EED8));
    return p.finish();
});

} // namespace game
