/*
 * Registers a low, heavy boar: a beast with a thick body, a big head and short legs, plus brows,
 * bristles and tusks.
 */
#include "tools/SampleAssets/SampleModel.h"
#include "tools/SampleAssets/beasts/Beast.h"

namespace game {

static const SampleModel boar("monsters/boar/Boar", [] {
    // Fields left out, such as body and snout, keep Breed's defaults. Those given must stay in the
    // order of Breed.
    Beast b({.coat = rgb(0x8A5A40),
             .light = rgb(0xE0A08C),
             .dark = rgb(0x4A2E24),
             .eyes = rgb(0xE04030),
             .nose = rgb(0xD07868),
             .leg = 0.28f,
             .girth = 0.3f,
             .chest = 0.35f,
             .limb = 0.065f,
             .head = 0.46f,
             .neck = 0.03f,
             .pace = 1.1f});
    b.addHead();
    b.addAngryBrows();
    b.addEars(0.14f, 0.08f);
    b.on("Bip01 Spine");
    for (int i = 0; i < 6; ++i) { // bristles
        // From 0.36 at the shoulders back to -0.29.
        b.at({0, 0.28f, 0.36f - 0.13f * static_cast<float>(i)}, {-35, 0, 0});
        b.loft({{0, 0.045f, 0.06f}, {0.17f, 0, 0}}, 4, b.breed.dark);
    }
    b.on("Bip01 Head");
    for (const float side : {-1.0f, 1.0f}) { // tusks
        // The tusks lean outwards, and the shifted tip bends them in again.
        b.at({side * 0.13f, -0.02f, 0.34f}, {22, 0, -side * 34});
        b.loft({{0, 0.035f, 0.035f}, {0.09f, 0.028f, 0.028f}, {0.2f, 0, 0, -side * 0.03f}}, 5, rgb(0xFFF4DC));
    }
    b.on("Bip01 Tail");
    b.limb({}, {0, -0.14f, -0.04f}, 0.018f, 0.012f, b.breed.dark, 4);
    return b.finish();
});

} // namespace game
