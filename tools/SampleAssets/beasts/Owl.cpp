/*
 * Builds an owl directly with the Sculptor, as it has wings in place of the four legs of a beast.
 * Its three bones are the body and one wing on each side; the head is part of the body and cannot
 * turn alone. The clips carry the names a beast's have, but nearly all are made of the same
 * flapping at different speeds. The body bone must exist before the parts and wings that go onto
 * it.
 */
#include "engine/sculpt/Moves.h"
#include "engine/sculpt/Sculptor.h"
#include "tools/SampleAssets/SampleModel.h"

namespace game {

static const Color coat = rgb(0xB9825A), light = rgb(0xF4E4C8), dark = rgb(0x7A4E34), amber = rgb(0xF2A93B);

static void addBody(Sculptor& s) {
    s.on("Bip01");
    s.loft({{-0.24f, 0, 0},
            {-0.18f, 0.12f, 0.11f},
            {0, 0.2f, 0.18f},
            {0.2f, 0.21f, 0.18f},
            {0.33f, 0.13f, 0.12f},
            {0.36f, 0, 0}},
           9, coat);
    s.ball({0, -0.04f, 0.07f}, {0.28f, 0.32f, 0.26f}, light, 8, 4);
    for (const float side : {-1.0f, 1.0f}) {
        s.at({side * 0.085f, 0.19f, 0.155f}, {0, side * 14, 0});
        // Face, iris and pupil are three balls, each smaller and further ahead than the last, so
        // that a ring of each stays visible.
        s.ball({}, {0.18f, 0.18f, 0.07f}, light, 8, 3);
        s.ball({0, 0, 0.025f}, {0.115f, 0.115f, 0.06f}, rgb(0xFFC928), 7, 3);
        s.ball({0, 0, 0.045f}, {0.06f, 0.07f, 0.05f}, rgb(0x1A1420), 6, 3);
        s.at({side * 0.13f, 0.3f, 0.02f}, {0, 0, -side * 24});
        s.loft({{0, 0.045f, 0.03f}, {0.13f, 0, 0}}, 4, dark);
        s.at({side * 0.06f, -0.24f, 0.04f});
        s.ball({}, {0.06f, 0.06f, 0.1f}, amber, 5, 3);
    }
    // 25 degrees past level, so the beak points ahead and down.
    s.at({0, 0.15f, 0.2f}, {115, 0, 0});
    s.loft({{0, 0.03f, 0.03f}, {0.08f, 0, 0}}, 4, amber);
}

static void addWing(Sculptor& s, std::string_view bone, float side) {
    s.addBone(bone, "Bip01", {side * 0.15f, 0.08f, 0});
    s.on(bone);
    // Lays the wing's length out to its side. The turn leaves z alone, so the negative shifts
    // below sweep the tip backwards.
    s.at({}, {0, 0, -side * 90});
    s.loft({{0, 0.03f, 0.09f},
            {0.22f, 0.025f, 0.13f, 0, -0.02f},
            {0.42f, 0.015f, 0.09f, 0, -0.06f},
            {0.5f, 0, 0, 0, -0.1f}},
           5, dark);
}

// The owl is always in the air, but for the end.
static std::vector<ModelContent::Clip> makeFlight(const Vector3& start) {
    Moves moves({{"Bip01", {}}, {"Bip01 L UpperArm", {}}, {"Bip01 R UpperArm", {}}}, start);
    const auto flap = [&](const char* name, float half, float lean, const Moves::Keys& path) {
        Moves::Keys left, right;
        // A key for each half beat until the path ends, so the path must not be empty. The 0.01
        // keeps rounding from losing the last key: Idle, with 0.24 and 0.48, gets three. Each path
        // here lasts an even number of half beats, so the wings end as they began.
        for (int i = 0; static_cast<float>(i) * half <= path.back().first + 0.01f; ++i) {
            // The left wing points along -x, so -38 lifts it and 34 lowers it; the right one takes
            // the opposite sign. In the hovering clips the body is highest when the wings are
            // down, as if the stroke carried it.
            const float up = i % 2 ? 34.0f : -38.0f;
            left.push_back({half * static_cast<float>(i), {0, 0, up}});
            right.push_back({half * static_cast<float>(i), {0, 0, -up}});
        }
        // A single key holds the body at the same lean for the whole clip.
        moves.add(name,
                  {{"Bip01", {{0, {lean, 0, 0}}}}, {"Bip01 L UpperArm", left}, {"Bip01 R UpperArm", right}},
                  path);
    };
    flap("Idle", 0.24f, 4, {{0, {0, -0.04f, 0}}, {0.24f, {0, 0.05f, 0}}, {0.48f, {0, -0.04f, 0}}});
    flap("Walk", 0.18f, 14, {{0, {0, -0.03f, 0}}, {0.18f, {0, 0.04f, 0}}, {0.36f, {0, -0.03f, 0}}});
    flap("Run", 0.14f, 26, {{0, {0, -0.03f, 0}}, {0.14f, {0, 0.04f, 0}}, {0.28f, {0, -0.03f, 0}}});
    // Rises and draws back, then swoops down and ahead at 0.3, with six half beats in all.
    flap("Bite", 0.1f, 30, {{0, {}}, {0.15f, {0, 0.2f, -0.2f}}, {0.3f, {0, -0.25f, 0.35f}}, {0.6f, {}}});
    flap("Hit", 0.09f, -20, {{0, {}}, {0.09f, {0, 0.08f, -0.14f}}, {0.36f, {}}});
    // The only clip that does not flap. It drops the body from 0.85 to 0.18 above the ground, a
    // path of -0.67, and stays there on its back with the wings raised.
    moves.add("Die",
              {{"Bip01", {{0, {}}, {0.5f, {-80, 0, 40}}, {0.7f, {-90, 0, 30}}}},
               {"Bip01 L UpperArm", {{0, {}}, {0.4f, {0, 0, -60}}}},
               {"Bip01 R UpperArm", {{0, {}}, {0.4f, {0, 0, 60}}}}},
              {{0, {}}, {0.5f, {0, 0.18f - start.y, 0}}, {0.7f, {0, 0.18f - start.y, 0}}});
    // A member is not moved by a plain return, so without std::move the clips would be copied.
    return std::move(moves.clips);
}

static const SampleModel owl("pets/owl/Owl", [] {
    Sculptor s;
    s.addBone("Bip01", "", {0, 0.85f, 0});
    addBody(s);
    addWing(s, "Bip01 L UpperArm", -1);
    addWing(s, "Bip01 R UpperArm", 1);
    // The height in the air, from which the fall in Die is worked out.
    const Vector3 start = s.placeOf("Bip01");
    ModelContent owl = s.model("Body");
    owl.clips = makeFlight(start);
    return owl;
});

} // namespace game
