/*
 * Models the trees, bushes and rocks of the fields in code. Each maker sets up a Sculptor, adds
 * lofts and balls to it and takes the finished Shape; a hue between 0 and 1 varies colours and,
 * for rocks, also the form. The constructor runs the makers for a few hues, and instance() shares
 * the one result with all callers.
 */
#include "client/field/landscape/Woods.h"

#include "engine/sculpt/Sculptor.h"

namespace game {

namespace {

Sculptor leafSculptor() {
    Sculptor s;
    s.crease = 25; // hard facets: round trees look like plastic
    s.dark = 0.3f;
    return s;
}

Shape makeFir(float hue, bool isFar) {
    Sculptor s = leafSculptor();
    const Color green = mix(rgb(0x2F7A52), rgb(0x55A05A), hue);
    // The far fir has no trunk and just two five-sided parts, but ends at 2.4 like the near one,
    // so both stand equally high.
    if (isFar) {
        s.loft({{0.2f, 0.8f, 0.8f}, {1.4f, 0.2f, 0.2f}}, 5, green);
        s.loft({{1.1f, 0.55f, 0.55f}, {2.4f, 0, 0}}, 5, shade(green, 1.1f));
        return s.take("Tree");
    }
    s.rough = 0.03f;
    s.loft({{0, 0.15f, 0.15f}, {0.6f, 0.1f, 0.1f}}, 5, rgb(0x8A5E3C));
    s.loft({{0.4f, 0.82f, 0.82f}, {1.25f, 0.2f, 0.2f}}, 7, green);
    s.loft({{0.98f, 0.64f, 0.64f}, {1.75f, 0.14f, 0.14f}}, 7, shade(green, 1.08f), 0.4f);
    s.loft({{1.5f, 0.46f, 0.46f}, {2.4f, 0, 0}}, 7, shade(green, 1.16f), 0.1f);
    return s.take("Tree");
}

Shape makeLeafTree(float hue, bool isFar) {
    Sculptor s = leafSculptor();
    // Squaring keeps most kinds near the first green: hues 0.075, 0.325, 0.575 and 0.825 become
    // about 0.006, 0.11, 0.33 and 0.68.
    const Color green = mix(rgb(0x69A548), rgb(0xB5C04A), hue * hue);
    s.loft({{0, 0.19f, 0.19f}, {0.25f, 0.12f, 0.12f}, {1.1f, 0.09f, 0.09f, 0.04f}}, 5, rgb(0x8A5E3C));
    s.rough = 0.075f;
    s.ball({0, 1.5f, 0}, {1.45f, 1.2f, 1.4f}, green, isFar ? 6 : 7, isFar ? 3 : 4);
    if (isFar) return s.take("Tree");
    s.ball({0.42f, 1.2f, 0.2f}, {0.9f, 0.75f, 0.9f}, shade(green, 0.94f), 6, 4);
    s.ball({-0.26f, 1.95f, -0.1f}, {0.95f, 0.8f, 0.95f}, shade(green, 1.08f), 6, 4);
    return s.take("Tree");
}

Shape makeBush(float hue) {
    Sculptor s = leafSculptor();
    s.rough = 0.09f;
    s.ball({0, 0.3f, 0}, {1.3f, 0.95f, 1.2f}, mix(rgb(0x4F8F45), rgb(0x7DB04E), hue), 6, 4);
    return s.take("Bush");
}

Shape makeRock(float hue) {
    Sculptor s = leafSculptor();
    s.crease = 12;
    // Stretches a measure by 0.85 to just under 1.15, the same for the same hue: hue 0.075 with 7
    // gives 0.525, thus about 1.01.
    const auto by = [&](float number) { return 0.85f + 0.3f * std::fmod(hue * number, 1.0f); };
    s.loft({{0, 0.62f * by(7), 0.6f * by(11)},
            {0.34f, 0.58f * by(13), 0.5f * by(17), 0.05f},
            {0.62f, 0.3f, 0.28f, 0.1f * by(19), 0.06f}},
           6, mix(rgb(0x9AA0A8), rgb(0xB9B2A4), hue));
    return s.take("Rock");
}

} // namespace

Woods::Woods() {
    constexpr int kinds = 4;
    for (int i = 0; i < kinds; ++i) {
        const float hue = (static_cast<float>(i) + 0.3f) / kinds;
        // Near and far lists are filled with the same hue in step, so an index means the same tree
        // in both.
        firs.push_back(makeFir(hue, false));
        farFirs.push_back(makeFir(hue, true));
        leafTrees.push_back(makeLeafTree(hue, false));
        farLeaves.push_back(makeLeafTree(hue, true));
        bushes.push_back(makeBush(hue));
        rocks.push_back(makeRock(hue));
    }
}

const Woods& Woods::instance() {
    static const Woods woods;
    return woods;
}

} // namespace game
