/*
 * Builds a heavy ogre whose clothes and trousers have the colour of his skin. Onto the Person's
 * plain body go face, belly, skirt, belt with skull, armour on the arms and a big club, and
 * finish() then makes the moves for his stance.
 */
#include "tools/SampleAssets/SampleModel.h"
#include "tools/SampleAssets/people/Club.h"

namespace game {

static const Color bone = rgb(0xF4F0E0), leather = rgb(0x54361F);

// Tusks, ears, angry brows and horns.
static void addFace(Person& p) {
    const float h = p.build.head;
    const Color& skin = p.build.skin;
    p.on("Bip01 Head");
    for (const float side : {-1.0f, 1.0f}) {
        p.at(Vector3(side * 0.2f, 0.13f, 0.45f) * h, {-12, 0, -side * 8}, h);
        p.loft({{0, 0.07f, 0.07f}, {0.26f, 0, 0}}, 5, rgb(0xFFF4DC));
        p.at(Vector3(side * 0.5f, 0.5f, 0) * h, {0, 0, -side * 70}, h);
        p.loft({{0, 0.12f, 0.07f}, {0.2f, 0.12f, 0.05f}, {0.42f, 0, 0}}, 5, skin);
        // The turn lowers the inner ends, which makes the brows angry; side mirrors it.
        p.at(Vector3(side * 0.2f, 0.56f, 0.44f) * h, {0, 0, side * 22}, h);
        p.box({}, {0.3f, 0.09f, 0.12f}, shade(skin, 0.55f));
        p.at(Vector3(side * 0.3f, 0.86f, 0) * h, {0, 0, -side * 24}, h);
        // Offsets first out, then in, give the horn its curve.
        p.loft({{0, 0.1f, 0.1f}, {0.22f, 0.07f, 0.07f, side * 0.03f}, {0.42f, 0, 0, -side * 0.03f}}, 6,
               rgb(0xE9DCC0));
    }
}

static const SampleModel ogre("monsters/ogre/Ogre", [] {
    Build b;
    b.skin = b.hands = b.clothes = b.trousers = rgb(0x7F93C4), b.boots = rgb(0x6C80B0),
    b.eyes = rgb(0xC01818);
    b.leg = 0.72f, b.torso = 1.05f, b.arm = 1.1f, b.hips = 0.5f, b.chest = 0.62f, b.belly = 0.66f;
    b.limb = 0.19f, b.head = 0.74f, b.eyeSize = 0.8f;
    Person p(b);
    addFace(p);
    p.on("Bip01 Spine"); // a light belly
    p.ball({0, b.torso * 0.32f, b.belly * 0.42f}, {b.belly * 1.42f, b.torso * 0.8f, b.belly * 1.28f},
           mix(b.skin, rgb(0xF4E6B0), 0.45f), 8, 5);
    p.addSkirt(0.3f, 1.25f, rgb(0x8A5A33));
    // addSkirt() has left Bip01 current, so belt and skull hang there. The belt starts at 0.08,
    // just where the skirt ends.
    p.loft({{0.08f, b.hips * 1.3f, b.hips * 1.2f}, {0.18f, b.hips * 1.3f, b.hips * 1.2f}}, 8, leather);
    p.ball({0, 0.1f, b.hips * 1.25f}, {0.2f, 0.22f, 0.12f}, bone, 6, 4); // a skull
    for (const char* arm : {"Bip01 L Forearm", "Bip01 R Forearm"}) {
        p.on(arm);
        // Wider than the forearm, 0.228 against at most 0.1805, or it would vanish inside.
        p.limb({0, -b.arm * 0.25f, 0}, {0, -b.arm * 0.4f, 0}, b.limb * 1.2f, b.limb * 1.2f, leather);
    }
    p.on("Bip01 L UpperArm");
    p.ball({0, 0.05f, 0}, {0.5f, 0.34f, 0.46f}, rgb(0x6F7683), 7, 4);
    addClub(p, 1.75f);
    // The upper arms get opposite signs because the two sides mirror each other.
    return p.finish({.leftUpperArm = {0, 0, -24},
                     .rightUpperArm = {0, 0, 24},
                     .leftForearm = {-35, 0, 0},
                     .weight = 1.5f,
                     .steps = 6});
});

} // namespace game
