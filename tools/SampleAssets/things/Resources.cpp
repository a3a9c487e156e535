/*
 * Builds what can be gathered: a vein of ore, two kinds of herbs and a fishing place. The shapes
 * are repeated in loops that derive place, turn, size and shade from the index, so the models look
 * irregular yet come out the same each time. Both herbs come from makeHerbs and differ in colour
 * alone.
 */
#include <cmath>
#include <numbers>

#include "engine/sculpt/Sculptor.h"
#include "tools/SampleAssets/SampleModel.h"

// What grows and lies in fields.
namespace game {

static const SampleModel ironVein("resources/iron_vein/IronVein", [] {
    Sculptor s;
    s.crease = 12;
    for (int i = 0; i < 4; ++i) {
        const float number = static_cast<float>(i), size = 1 - 0.17f * number;
        // The factor (i > 0) is 0 for the first and largest rock, which stays in the middle. The
        // others stand 0.42 away, about 126 degrees apart, and shrink to 0.83, 0.66 and 0.49.
        s.at({0.42f * std::sin(number * 2.2f) * (i > 0), -0.05f, 0.42f * std::cos(number * 2.2f) * (i > 0)},
             {0, number * 47, 0}, size);
        s.loft({{0, 0.5f, 0.45f}, {0.35f, 0.45f, 0.4f, 0.05f}, {0.75f, 0.2f, 0.18f, 0.1f, 0.05f}}, 6,
               rgb(0x77737E));
        // Nearly as wide as the rock along x but much thinner along z, so it comes out at the side
        // and does not run round like a belt.
        s.loft({{0.2f, 0.47f, 0.16f, 0.06f}, {0.34f, 0.46f, 0.14f, 0.06f}}, 6, rgb(0xC98A5E)); // the ore
    }
    return s.model("Vein");
});

static ModelContent makeHerbs(const Color& leaves, const Color& blossoms) {
    Sculptor s;
    for (int i = 0; i < 9; ++i) {
        // 2.4 radians are about 137.5 degrees, an angle at which leaves that follow each other
        // don't cover one another.
        const float angle = static_cast<float>(i) * 2.4f, away = 0.06f + 0.02f * static_cast<float>(i);
        // 57.3 turns radians into degrees. The turn matches the place on the spiral, so each leaf
        // bends outwards.
        s.at({std::sin(angle) * away, 0, std::cos(angle) * away}, {0, angle * 57.3f, 0});
        s.leaf({{-0.05f, 0, 0}, {-0.07f, 0.2f, 0.08f}, {0, 0.42f, 0.2f}, {0.07f, 0.2f, 0.08f}, {0.05f, 0, 0}},
               shade(leaves, 0.85f + 0.04f * static_cast<float>(i % 4)));
        // Only leaves 0, 3 and 6 go on to get a stem and a blossom.
        if (i % 3 != 0) continue;
        s.limb({}, {0, 0.42f, 0}, 0.012f, 0.012f, leaves, 4);
        s.ball({0, 0.48f, 0}, {0.17f, 0.12f, 0.17f}, blossoms, 6, 3);
    }
    return s.model("Herbs");
}
static const SampleModel healingHerbs("resources/herbs/HealingHerbs",
                                      [] { return makeHerbs(rgb(0x4F9E4A), rgb(0xF48FB1)); });
static const SampleModel ogreHerbs("resources/herbs/OgreHerbs",
                                   [] { return makeHerbs(rgb(0x3F6F6A), rgb(0x9FA8F4)); });

// A jetty, with rings on the water before it, and two of those who make them.
static const SampleModel shoal("resources/fish/Shoal", [] {
    constexpr float away = 2.3f; // from where one stands
    Sculptor s;
    s.box({0, 0.12f, 0.7f}, {0.7f, 0.06f, 1.5f}, rgb(0x8A6A48));
    for (const float x : {-0.32f, 0.32f})
        s.limb({x, -0.5f, 1.4f}, {x, 0.45f, 1.4f}, 0.05f, 0.04f, rgb(0x6E5238));
    // Each ring is 24 short boxes laid along the circle. A box is 0.27 of the radius long and its
    // share of the circle 0.262, so they just close. The largest reaches back to z = 1.3 and
    // passes under the end of the jetty.
    for (const float size : {0.35f, 0.65f, 1.0f}) {
        for (int i = 0; i < 24; ++i) {
            const float turn = static_cast<float>(i) * 15, angle = turn * std::numbers::pi_v<float> / 180;
            s.at({std::sin(angle) * size, 0.05f, away + std::cos(angle) * size}, {0, turn, 0});
            s.box({}, {size * 0.27f, 0.03f, 0.04f}, shade(rgb(0xBFE3F2), 1.1f - 0.2f * size));
        }
    }
    for (const float side : {-1.0f, 1.0f}) {
        // side mirrors place and turn, so the two face different ways; the tilt of -25 lifts their
        // heads and leaves the tails low.
        s.at({0.25f * side, 0.16f, away + 0.15f * side}, {-25, 60 * side, 0});
        s.ball({}, {0.08f, 0.12f, 0.3f}, rgb(0x9FB4C4));
        s.leaf({{0, 0, -0.13f}, {0, 0.08f, -0.24f}, {0, 0, -0.2f}, {0, -0.08f, -0.24f}}, rgb(0xE08A5B));
    }
    return s.model("Shoal");
});

} // namespace game
