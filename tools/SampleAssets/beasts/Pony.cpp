/*
 * Builds a pony from lofts and balls on the bones of a Beast, and hands SampleModel its path and
 * the function that does so. The Beast keeps a current bone, a place on it and a detail flag, so a
 * shape goes where the last calls to on() and at() put it. Head, mane and saddle go onto one Beast
 * before finish() makes the model.
 */
#include "tools/SampleAssets/SampleModel.h"
#include "tools/SampleAssets/beasts/Beast.h"

namespace game {

static const Color hair = rgb(0xF4E4C8), leather = rgb(0x7A3F2A), cloth = rgb(0xC8403A);

// Long, with the eyes at its sides and a white blaze.
static void addHorseHead(Beast& b) {
    const Color& coat = b.breed.coat;
    b.on("Bip01 Head");
    // Turned by 118 degrees, the length of the head runs forward and down from the poll, and its
    // -z side faces up. That is why blaze and eyes have negative depths.
    const Vector3 poll(0, 0.02f, 0.02f), down(118, 0, 0);
    b.at(poll, down);
    b.loft({{-0.1f, 0.07f, 0.08f},
            {0.02f, 0.115f, 0.13f},
            {0.14f, 0.12f, 0.135f, 0, 0.01f},
            {0.3f, 0.082f, 0.09f},
            {0.42f, 0.085f, 0.085f},
            {0.5f, 0.05f, 0.05f}},
           8, coat);
    b.isDetail = true;
    b.loft({{0.36f, 0.088f, 0.094f}, {0.44f, 0.09f, 0.09f}, {0.51f, 0.05f, 0.05f}}, 8, rgb(0xE8D2B4));
    b.loft({{0.04f, 0, 0, 0, -0.12f}, {0.14f, 0.035f, 0.02f, 0, -0.12f}, {0.34f, 0.028f, 0.02f, 0, -0.08f}},
           5, rgb(0xFFF8EC));
    for (const float side : {-1.0f, 1.0f}) {
        b.at(poll, down);
        b.ball({side * 0.105f, 0.12f, -0.045f}, {0.04f, 0.085f, 0.065f}, rgb(0x2A1F2D), 6, 3);
        b.ball({side * 0.122f, 0.105f, -0.058f}, {0.016f, 0.026f, 0.02f}, rgb(0xFFFFFF), 4, 2);
        b.ball({side * 0.05f, 0.47f, -0.05f}, {0.025f, 0.04f, 0.025f}, rgb(0x6A4A3C), 5, 2);
    }
    // The flag would otherwise hold for the ears as well.
    b.isDetail = false;
    for (const float side : {-1.0f, 1.0f}) {
        b.at({side * 0.07f, 0.08f, -0.02f}, {8, side * 20, -side * 12});
        b.loft({{0, 0.04f, 0.025f}, {0.08f, 0.042f, 0.022f}, {0.17f, 0, 0}}, 5, coat);
    }
}

static void addMane(Beast& b) {
    b.on("Bip01 Spine");
    for (int i = 0; i < 6; ++i) {
        const float up = static_cast<float>(i);
        // Steps of about 0.11 between balls 0.17 deep let them overlap into one crest, from 0.3 to
        // 0.725 high.
        b.ball({0, 0.3f + 0.085f * up, 0.16f + 0.068f * up}, {0.1f, 0.2f, 0.17f}, hair, 6, 3);
    }
    b.on("Bip01 Head");
    b.ball({0, 0.13f, 0.05f}, {0.12f, 0.13f, 0.16f}, hair, 6, 3);
    b.on("Bip01 Tail");
    b.at({}, {-158, 0, 0});
    b.loft({{0, 0.04f, 0.04f}, {0.22f, 0.09f, 0.09f}, {0.6f, 0, 0}}, 6, hair);
}

static void addSaddle(Beast& b) {
    const float back = b.breed.girth;
    b.addBone("Saddle", "Bip01 Spine", {0, back + 0.05f, -0.06f}); // who rides sits here
    b.on("Bip01 Spine");
    // Rings are stacked along y, so a quarter turn lays them along the back, from -0.26 to 0.14.
    b.at({0, 0, -0.06f}, {90, 0, 0});
    b.loft({{-0.2f, back * 1.04f, back * 1.06f}, {0.2f, back * 1.04f, back * 1.06f}}, 8, cloth);
    b.at({0, back + 0.01f, -0.06f});
    b.loft({{-0.04f, 0.15f, 0.2f}, {0.05f, 0.11f, 0.18f}}, 8, leather);
    b.ball({0, 0.07f, -0.16f}, {0.24f, 0.1f, 0.08f}, leather, 6, 3);
    b.ball({0, 0.07f, 0.16f}, {0.1f, 0.12f, 0.07f}, leather, 6, 3);
}

static const SampleModel pony("vehicles/pony/Pony", [] {
    Beast b({.coat = rgb(0xC98A54),
             .dark = rgb(0x8A5A3C),
             .leg = 0.62f,
             .body = 0.8f,
             .girth = 0.27f,
             .chest = 0.29f,
             .limb = 0.07f,
             .head = 0.44f,
             .neck = 0.52f,
             .pace = 1.2f,
             .steps = 8});
    addHorseHead(b);
    addMane(b);
    addSaddle(b);
    ModelContent pony = b.finish();
    // Needs at least one clip from finish(): both names get the motion of the first, which stays
    // at index 0 as new ones go to the end.
    for (const char* name : {"Stand", "Idle_1"}) { // as those who ride it know them
        pony.clips.push_back({name, pony.clips[0].motion});
    }
    return pony;
});

} // namespace game
