/*
 * Puts together the simpler things that stand in a field, each from a few primitive solids. Each
 * method fills a Sculptor of its own and hands over the result with take. Settings such as crease,
 * dark, glows and isDetail count for what is added after them, and so does the placement given to
 * at, so the order of the lines matters: solid bodies come first, details and glowing parts last.
 */
#include "client/field/landscape/Buildings.h"

#include <cmath>

#include "engine/sculpt/Sculptor.h"

namespace game {

constexpr Color wood = rgb(0x8A5A33), stone = rgb(0xA9A79E);

Shape Buildings::makeWell() {
    Sculptor s;
    s.crease = 20;
    // A ring is its height, its half sizes along x and z and, where given, its shift along x; a
    // ring of size 0 closes the body in a point.
    s.loft({{-0.1f, 0.95f, 0.95f}, {0.75f, 0.9f, 0.9f}}, 9, stone);
    s.loft({{0.7f, 0.7f, 0.7f}, {0.76f, 0.7f, 0.7f}}, 9, rgb(0x3FA9D0));
    for (const float side : {-0.75f, 0.75f}) s.limb({side, 0.5f, 0}, {side, 2.1f, 0}, 0.07f, 0.07f, wood);
    s.loft({{2.0f, 1.2f, 0.9f}, {2.7f, 0, 0}}, 4, rgb(0xD0604A), 0.5f);
    s.isDetail = true;
    s.limb({-0.9f, 1.6f, 0}, {0.9f, 1.6f, 0}, 0.06f, 0.06f, wood); // with a rope and a bucket
    s.limb({0.1f, 1.15f, 0}, {0.1f, 1.6f, 0}, 0.02f, 0.02f, rgb(0xE0CFA0));
    s.loft({{0.85f, 0.14f, 0.14f}, {1.15f, 0.19f, 0.19f}}, 8, shade(wood, 1.2f));
    constexpr int stones = 9;
    for (int i = 0; i < stones; ++i) { // its rim
        // Nine stones are 40 degrees apart. 57.3 turns radians into the degrees that at takes. At
        // a radius of 0.82 the circle is 5.15 m long and the stones take 4.68 of it, which leaves
        // narrow joints.
        const float angle = 6.2832f * static_cast<float>(i) / stones;
        s.at({std::sin(angle) * 0.82f, 0.78f, std::cos(angle) * 0.82f}, {0, angle * 57.3f, 0});
        s.box({}, {0.52f, 0.16f, 0.34f}, shade(stone, i % 2 ? 1.02f : 1.16f));
    }
    return s.take("Well");
}

Shape Buildings::makeTent(float width, float depth, float hue) {
    constexpr float foot = 0.4f, top = 2.3f, tip = 0.08f;
    const Color hide = mix(rgb(0xC98A55), rgb(0x9C5B44), hue), bone = rgb(0xEDE3C8);
    // Goes in a straight line from half the width at the foot to the tip at the top, so that what
    // follows the hides can ask for their size at its own height. For a width of 4 and a height of
    // 0.85, up is 0.24 and the half width 1.55; `more` lifts a band off the hides.
    const auto around = [&](float height, float more) { // a cut through the hides
        const float up = (height - foot) / (top - foot);
        return Sculptor::Ring{height, (1 - up) * width * 0.5f + up * tip + more,
                              (1 - up) * depth * 0.5f + up * tip + more};
    };
    Sculptor s;
    s.crease = 20;
    s.loft({{0, width * 0.56f, depth * 0.56f}, around(foot, 0), around(top, 0)}, 7, hide);
    for (const float angle : {0.4f, 2.5f, 4.6f}) { // its poles cross above
        const Vector3 out(std::sin(angle), 0, std::cos(angle));
        // Each pole starts 0.12 behind the axis and ends 0.34 before it, so all three pass through
        // the axis at a height of about 2.18, just below the top of the hides.
        s.limb(out * -0.12f + Vector3(0, 1.95f, 0), out * 0.34f + Vector3(0, 2.85f, 0), 0.05f, 0.03f, wood,
               4);
    }
    s.isDetail = true;
    s.loft({around(0.85f, 0.03f), around(1.15f, 0.03f)}, 7, mix(bone, hide, 0.25f)); // a painted band
    s.leaf({{-0.5f, 0, depth * 0.53f}, {0, 1.4f, depth * 0.31f}, {0.5f, 0, depth * 0.53f}},
           rgb(0x40241E)); // its door

    // A skull with horns over it.
    s.ball({0, 1.55f, depth * 0.3f}, {0.34f, 0.36f, 0.28f}, bone, 6, 4);
    for (const float side : {-1.0f, 1.0f}) {
        s.limb({side * 0.14f, 1.62f, depth * 0.3f}, {side * 0.46f, 1.86f, depth * 0.32f}, 0.06f, 0.01f, bone,
               4);
    }
    return s.take("Tent");
}

Shape Buildings::makeFirePlace() {
    Sculptor s;
    constexpr int stones = 11, logs = 6;
    for (int i = 0; i < stones; ++i) {
        const float angle = 6.2832f * static_cast<float>(i) / stones;
        s.ball({std::sin(angle) * 1.25f, 0.1f, std::cos(angle) * 1.25f}, {0.6f, 0.45f, 0.55f},
               shade(stone, i % 2 ? 0.88f : 1.05f), 6, 3);
    }
    for (int i = 0; i < logs; ++i) {
        const float angle = 6.2832f * static_cast<float>(i) / logs;
        // The logs lean from a circle of 0.85 to one common point, 0.95 above the ground.
        s.limb({std::sin(angle) * 0.85f, 0.08f, std::cos(angle) * 0.85f}, {0, 0.95f, 0}, 0.13f, 0.1f, wood);
    }
    s.glows = s.isDetail = true;
    s.dark = 0;
    for (const float size : {1.0f, 0.72f, 0.45f}) {
        // The size scales the flame, turns it and mixes its colour, so the three differ from one
        // set of rings: 1.7, 1.22 and 0.77 m tall.
        s.at({0, 0.35f, 0}, {0, size * 50, 0}, size * 2);
        s.loft({{0, 0.16f, 0.16f}, {0.2f, 0.24f, 0.24f}, {0.52f, 0.12f, 0.12f, 0.04f}, {0.85f, 0, 0, 0.1f}},
               6, mix(rgb(0xFFF4B0), rgb(0xFF7A20), size));
    }
    return s.take("Fire");
}

Shape Buildings::makeStandingStone() {
    Sculptor s;
    s.crease = 12;
    s.rough = 0.05f;
    s.dark = 0.3f;
    // The growing shift along x makes the stone lean. makeRunes repeats its measures, so a change
    // here needs one there.
    s.loft({{-0.2f, 0.85f, 0.8f},
            {0.9f, 0.78f, 0.7f, 0.05f},
            {2.6f, 0.62f, 0.58f, 0.12f},
            {3.3f, 0.3f, 0.34f, 0.2f}},
           6, rgb(0x8F95A4));
    s.loft({{-0.2f, 1.05f, 1}, {0.35f, 0.95f, 0.9f}}, 7, rgb(0x7C8290));
    return s.take("Stone");
}

Shape Buildings::makeRunes() {
    Sculptor s;
    s.glows = s.isDetail = true;
    s.dark = 0;
    constexpr int sides = 6;
    for (int side = 0; side < sides; ++side) {
        // The shift of 0.08 lies between those of the stone, 0.05 at a height of 0.9 and 0.12 at
        // 2.6. The six sides face 30, 90 and so on to 330 degrees.
        s.at({0.08f, 0, 0}, {0, 60 * (static_cast<float>(side) + 0.5f), 0});
        const auto stroke = [&](float fromX, float fromY, float toX, float toY) {
            const auto out = [](float y) {
                return 0.68f - 0.09f * (y - 0.9f);
            }; // the stone is narrower above
            s.limb({fromX, fromY, out(fromY)}, {toX, toY, out(toY)}, 0.045f, 0.045f, rgb(0xFFFFFF), 4);
        };
        // Odd and even sides branch to opposite hands, and on sides 0 and 3 the lower branch rises
        // from 1.4 instead of falling from 1.75. That makes four different signs on six sides.
        const float turned = side % 2 ? 0.2f : -0.2f;
        stroke(0, 1.1f, 0, 2.2f);
        stroke(0, 2.1f, turned, 1.85f);
        stroke(0, side % 3 ? 1.75f : 1.4f, turned, side % 3 ? 1.5f : 1.65f);
    }
    return s.take("Runes");
}

Shape Buildings::makePosts() {
    Sculptor s;
    s.crease = 25;
    s.dark = 0.3f;
    for (const float side : {-0.25f, 0.25f}) {
        // A radius of 0.25 around -0.25 and 0.25 fills x from -0.5 to 0.5, so pieces set a metre
        // apart close up.
        s.loft({{-0.1f, 0.25f, 0.25f, side}, {1.8f, 0.23f, 0.23f, side}, {2.2f, 0, 0, side}}, 6,
               rgb(0x9A6A40));
    }
    return s.take("Posts");
}

Shape Buildings::makeWall() {
    Sculptor s;
    s.crease = 20;
    s.dark = 0.35f;
    s.box({0, 0.46f, 0}, {1, 0.92f, 1}, shade(stone, 0.8f));
    for (const float side : {-1.0f, 1.0f}) { // two stones lie on it, and one looks out of each side
        // Depths of 1.02 and 1.05 pass the body by 0.01 and 0.025 on each face, so no two faces
        // share a plane.
        s.box({side * 0.26f, 0.95f, 0}, {0.48f, 0.14f, 1.02f}, shade(stone, side > 0 ? 1.14f : 1));
        s.box({side * 0.23f, 0.5f + side * 0.2f, 0}, {0.42f, 0.2f, 1.05f}, shade(stone, 0.96f));
    }
    return s.take("Wall");
}

} // namespace game
