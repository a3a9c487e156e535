/*
 * Builds a farmer with a straw hat, an apron over a skirt and a basket of apples, then has
 * finish() add the moves.
 */
#include "tools/SampleAssets/SampleModel.h"
#include "tools/SampleAssets/people/Person.h"

namespace game {

static const SampleModel farmer("npcs/farmer/Farmer", [] {
    Build b;
    b.clothes = rgb(0xF3E6CF), b.trousers = b.boots = rgb(0x6A4327);
    b.chest = 0.21f, b.belly = 0.19f, b.limb = 0.075f;
    const Color straw = rgb(0xE8C463), dress = rgb(0x4F8A6B);
    Person p(b);
    p.addHair(rgb(0x8A4B2A));
    // addHair() leaves Bip01 Head current, so the hat needs no on() of its own.
    p.at({}, {-8, 0, 0}, b.head); // a hat
    p.loft({{0.78f, 0.98f, 0.94f}, {0.84f, 0.6f, 0.58f}, {1.1f, 0.46f, 0.45f}, {1.18f, 0.2f, 0.2f}}, 10,
           straw);
    p.loft({{0.86f, 0.62f, 0.6f}, {0.95f, 0.57f, 0.55f}}, 10, rgb(0xC8403A));
    p.on("Bip01 Spine");
    p.box({0, b.torso * 0.35f, b.belly * 0.9f}, {b.belly * 1.5f, b.torso * 0.8f, 0.05f}, dress, 0.7f);
    p.addSkirt(0.34f, 1.5f, dress);
    p.addBelt(rgb(0x6A4327));
    p.on("Bip01 L Hand"); // a basket of apples
    p.at({0, -0.22f, 0.04f}, {60, 0, 0});
    p.loft({{0, 0.1f, 0.08f}, {0.14f, 0.15f, 0.12f}}, 8, rgb(0xA9743F));
    for (const float side : {-0.06f, 0.0f, 0.06f}) {
        // The shift to the side also moves each apple in depth, to 0.125, 0.14 or 0.155, so the
        // row lies askew.
        p.at({side, -0.16f, 0.14f + side / 4}, {60, 0, 0});
        p.loft({{0, 0.03f, 0.03f}, {0.03f, 0.045f, 0.045f}, {0.07f, 0.02f, 0.02f}}, 6, rgb(0xD8402F));
    }
    return p.finish({.stride = 0.8f});
});

} // namespace game
