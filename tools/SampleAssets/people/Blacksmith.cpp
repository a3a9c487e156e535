/*
 * Builds a broad blacksmith, then adds beard, moustache, headband, apron and hammer bone by bone
 * before finish() gives him his moves.
 */
#include "tools/SampleAssets/SampleModel.h"
#include "tools/SampleAssets/people/Person.h"

namespace game {

static const SampleModel blacksmith("npcs/blacksmith/Blacksmith", [] {
    Build b;
    b.skin = b.hands = rgb(0xE0A57C), b.clothes = rgb(0xE9D9B4);
    b.chest = 0.28f, b.belly = 0.28f, b.hips = 0.23f, b.limb = 0.11f;
    const Color leather = rgb(0x6A4327);
    Person p(b);
    const Color red = rgb(0xB5562B);
    p.on("Bip01 Head");
    p.at({0, b.head * 0.02f, b.head * 0.2f}, {}, b.head); // a beard below a moustache
    p.loft({{-0.3f, 0.04f, 0.04f, 0, 0.16f}, {-0.12f, 0.24f, 0.16f, 0, 0.1f}, {0.13f, 0.4f, 0.28f}}, 9, red);
    for (const float side : {-1.0f, 1.0f}) {
        // The scale of at() works on the shapes there, not on the place itself, which is why both
        // take b.head.
        p.at(Vector3(side * 0.12f, 0.215f, 0.47f) * b.head, {0, side * 16, side * -20}, b.head);
        p.ball({}, {0.28f, 0.1f, 0.12f}, mix(red, rgb(0xE08A4A), 0.5f), 7, 3);
    }
    p.at({}, {}, b.head);
    p.loft({{0.64f, 0.54f, 0.49f}, {0.72f, 0.53f, 0.48f}}, 9, rgb(0xC8403A)); // a band
    p.on("Bip01 Spine");
    // Must come before addSkirt(), which changes the current bone to Bip01.
    p.box({0, b.torso * 0.35f, b.belly * 0.95f}, {b.belly * 1.6f, b.torso * 0.9f, 0.05f}, leather, 0.7f);
    p.addSkirt(0.24f, 1.2f, leather);
    p.on("Bip01 R Hand"); // the hammer
    p.at({0, -0.05f, 0}, {78, 0, 0});
    p.loft({{-0.12f, 0.025f, 0.025f}, {0.5f, 0.025f, 0.025f}}, 5, rgb(0x8A5A33));
    // Lies 0.5 along the handle, right at its end.
    p.box({0, 0.5f, 0}, {0.15f, 0.15f, 0.3f}, rgb(0x59616E));
    return p.finish();
});

} // namespace game
