/*
 * Registers a small, quick fox, a beast with tall ears and a bushy tail in two colours.
 */
#include "tools/SampleAssets/SampleModel.h"
#include "tools/SampleAssets/beasts/Beast.h"

namespace game {

static const SampleModel fox("pets/fox/Fox", [] {
    Beast b({.coat = rgb(0xF08A3C),
             .light = rgb(0xFFF4E4),
             .dark = rgb(0x5A3226),
             .eyes = rgb(0x2A1F2D),
             .leg = 0.22f,
             .body = 0.4f,
             .girth = 0.13f,
             .chest = 0.15f,
             .limb = 0.04f,
             .head = 0.28f,
             .snout = 0.14f,
             .neck = 0.12f,
             .pace = 0.9f});
    b.addHead();
    b.addEars(0.17f, 0.065f);
    b.on("Bip01 Tail");
    // Turns the tail's length to the back; the 10 degrees beyond 90 let it droop.
    b.at({}, {-100, 0, 0});
    b.loft({{0, 0.03f, 0.03f}, {0.2f, 0.1f, 0.1f}, {0.32f, 0.085f, 0.085f}}, 6, b.breed.coat);
    // Starts with the last ring of the coat, so the pale tip joins without a step.
    b.loft({{0.32f, 0.085f, 0.085f}, {0.48f, 0, 0}}, 6, b.breed.light);
    return b.finish();
});

} // namespace game
