/*
 * Builds an elder in a long robe, with a beard, a stole and a book in the left hand, and has
 * finish() make his moves with a stride of 0.7.
 */
#include "tools/SampleAssets/SampleModel.h"
#include "tools/SampleAssets/people/Person.h"

namespace game {

static const SampleModel elder("npcs/elder/Elder", [] {
    Build b;
    b.clothes = rgb(0xF3EEE2), b.trousers = rgb(0x6A5A48), b.boots = rgb(0x4A3020);
    b.chest = 0.22f, b.belly = 0.23f, b.limb = 0.08f;
    const Color robe = rgb(0xF3EEE2), red = rgb(0xA8383B), gold = rgb(0xE3B94C), white = rgb(0xEDEAE2);
    Person p(b);
    p.addHair(white);
    p.on("Bip01 Head");
    p.at({0, b.head * 0.1f, b.head * 0.4f}, {10, 0, 0}, b.head); // a long beard
    p.loft({{-0.8f, 0.05f, 0.05f}, {-0.35f, 0.2f, 0.1f}, {0.04f, 0.27f, 0.1f}, {0.14f, 0.16f, 0.06f}}, 8,
           white);
    for (const float side : {-1.0f, 1.0f}) { // below a moustache
        p.at(Vector3(side * 0.13f, 0.2f, 0.48f) * b.head, {0, side * 16, side * -28}, b.head);
        p.ball({}, {0.32f, 0.11f, 0.12f}, rgb(0xFFFFFF), 7, 3);
    }
    p.on("Bip01 Spine");
    p.addSkirt(0.42f, 1.45f, robe);
    // Also makes Bip01 Spine current again after addSkirt() has changed to Bip01, and the stole
    // counts on it: with the two calls swapped it would hang 0.08 lower.
    p.addBelt(gold);
    for (const float side : {-1.0f, 1.0f}) { // a stole over both shoulders
        p.box({side * b.chest * 0.55f, b.torso * 0.42f, b.belly * 0.95f}, {0.09f, b.torso * 1.05f, 0.05f},
              red);
        p.box({side * b.chest * 0.55f, b.torso * 0.02f, b.belly * 0.95f + 0.03f}, {0.1f, 0.05f, 0.03f}, gold);
    }
    p.on("Bip01 L Hand"); // the book of all families
    p.at({0, -0.06f, 0.06f}, {60, 0, 0});
    p.box({}, {0.3f, 0.08f, 0.36f}, red);
    // The pages are thinner than the cover and shifted by 0.015, so their edge comes out by 0.01
    // on one side only.
    p.box({0.015f, 0, 0}, {0.29f, 0.06f, 0.34f}, rgb(0xF6EED8));
    return p.finish({.stride = 0.7f});
});

} // namespace game
