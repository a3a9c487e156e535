/*
 * Gives each of three heroes a Build and a model made from it. The Builds are functions of their
 * own because Armour.cpp calls them too: a changed measure reaches body and equipment alike. Each
 * model starts with the whole Person, adds headgear mostly in fractions of the head's size, and
 * ends with finish(), which makes the moves.
 */
#include "tools/SampleAssets/people/Heroes.h"

#include "tools/SampleAssets/SampleModel.h"

namespace game {

static const Color gold = rgb(0xF2B93B);

// --- The crusader, under a helmet that leaves the face free ---

Build Heroes::crusader() {
    Build build;
    // Only colours are set; the measures stay the defaults of Build.
    build.clothes = rgb(0x7A8AA8), build.trousers = rgb(0x5D6880);
    return build;
}

static const SampleModel crusader("heroes/crusader/Crusader", [] {
    const Color steel = rgb(0xAAB8CC);
    Person p(Heroes::crusader());
    const float h = p.build.head;
    p.on("Bip01 Head");
    p.at({}, {}, h);
    // Set back by up to 0.16, its front ends at 0.29 of the head's size where the face reaches
    // 0.47, so it covers only the back and sides.
    p.loft(
        {{0.06f, 0.42f, 0.34f, 0, -0.14f}, {0.36f, 0.59f, 0.45f, 0, -0.16f}, {0.66f, 0.6f, 0.46f, 0, -0.14f}},
        10, shade(steel, 0.9f));
    p.at({}, {-5, 0, 0}, h);
    p.loft({{0.6f, 0.61f, 0.59f}, {0.86f, 0.5f, 0.49f}, {1.03f, 0.26f, 0.26f}, {1.09f, 0, 0}}, 10, steel);
    p.loft({{0.58f, 0.64f, 0.63f}, {0.68f, 0.62f, 0.61f}}, 10, gold);
    p.box({0, 0.5f, 0.56f}, {0.07f, 0.3f, 0.08f}, gold);
    // Without a scale the plume's rings keep their own lengths; only its place follows the head.
    p.at({0, h, -h * 0.05f}, {-30, 0, 0}); // the plume
    p.loft(
        {{0, 0.03f, 0.05f}, {0.1f, 0.05f, 0.1f}, {0.22f, 0.045f, 0.12f, 0, -0.06f}, {0.32f, 0, 0, 0, -0.16f}},
        6, rgb(0xC8403A));
    return p.finish({.leftUpperArm = {-18, 42, -16}, .steps = 2}); // behind the shield
});

// --- The archer, with a hood and a quiver ---

Build Heroes::shadowArrow() {
    Build build;
    build.clothes = rgb(0xE9D9B4), build.trousers = rgb(0x7A5A3C);
    build.chest = 0.21f, build.belly = 0.185f, build.hips = 0.19f, build.limb = 0.075f;
    return build;
}

static void addQuiver(Person& p) {
    const Build& b = p.build;
    const Vector3 place(0.1f, b.torso * 0.55f, -b.chest * 1.15f);
    p.on("Bip01 Spine");
    p.at(place, {0, 0, -24});
    p.loft({{-0.22f, 0.06f, 0.06f}, {0.22f, 0.08f, 0.08f}}, 7, rgb(0x8A5A33));
    for (const float x : {-0.03f, 0.0f, 0.035f}) {
        // The mouth of the tilted quiver lies about (0.09, 0.2) from its place, and the feathers
        // start just above it, around (0.1, 0.25).
        p.at(place + Vector3(0.1f + x, 0.25f, x), {0, 0, -24});
        p.loft({{0, 0.01f, 0.01f}, {0.04f, 0.035f, 0.01f}, {0.13f, 0.03f, 0.01f}}, 4, rgb(0xF4F0E0));
    }
}

static const SampleModel shadowArrow("heroes/shadowarrow/ShadowArrow", [] {
    Person p(Heroes::shadowArrow());
    const float h = p.build.head;
    p.addHair(rgb(0xE08A3C));
    p.on("Bip01 Head");
    p.at({0, h * 0.02f, -h * 0.06f}, {-20, 0, 0}, h * 1.06f);
    p.loft({{0.08f, 0.42f, 0.36f, 0, -0.06f},
            {0.42f, 0.61f, 0.58f},
            {0.75f, 0.58f, 0.58f},
            {1.0f, 0.36f, 0.36f, 0, -0.08f},
            {1.26f, 0, 0, 0, -0.34f}},
           9, rgb(0x22909C));
    addQuiver(p);
    return p.finish();
});

// --- The wizard, under a hat with a bent tip ---

Build Heroes::darkWizard() {
    Build build;
    build.clothes = rgb(0x6A4BA8), build.boots = rgb(0x3A2C4E);
    build.chest = 0.21f, build.belly = 0.2f, build.hips = 0.19f;
    return build;
}

static const SampleModel darkWizard("heroes/darkwizard/DarkWizard", [] {
    Person p(Heroes::darkWizard());
    const float h = p.build.head;
    // With true the hair ends at 0.7 of the head, as the hat starts at 0.66.
    p.addHair(rgb(0xE9E4F0), true);
    p.on("Bip01 Head");
    p.at({0, h * 0.66f, -h * 0.04f}, {-10, 0, 0}, h);
    p.loft({{0, 0.98f, 0.98f}, {0.05f, 1.0f, 1.0f}, {0.1f, 0.6f, 0.6f}}, 12, rgb(0x4B3585));
    // The offsets grow with height, to 0.41 sideways and 0.32 back, and so bend the tip.
    p.loft({{0.05f, 0.57f, 0.57f},
            {0.4f, 0.4f, 0.4f, 0.02f, -0.02f},
            {0.78f, 0.23f, 0.23f, 0.09f, -0.1f},
            {1.02f, 0.11f, 0.11f, 0.24f, -0.22f},
            {1.08f, 0, 0, 0.41f, -0.32f}},
           9, rgb(0x6A4BA8));
    p.loft({{0.08f, 0.59f, 0.59f}, {0.18f, 0.55f, 0.55f}}, 10, gold);
    return p.finish({.stride = 0.5f});
});

} // namespace game
