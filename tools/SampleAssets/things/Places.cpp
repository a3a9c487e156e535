/*
 * Builds the campfire, the podium and the warp gate, each in its own function behind a static
 * SampleModel. The campfire is put together from ready shapes, the top of the podium corner by
 * corner, and the gate also gets bones and clips. Settings such as glows, dark and isDetail stay
 * on the Sculptor until changed, so the order in which parts are added matters.
 */
#include <cmath>

#include "engine/sculpt/Moves.h"
#include "engine/sculpt/Sculptor.h"
#include "tools/SampleAssets/SampleModel.h"

namespace game {

static const SampleModel campfire("objects/campfire/Campfire", [] {
    Sculptor s;
    constexpr int stones = 9, logs = 5;
    for (int i = 0; i < stones; ++i) {
        const float angle = 6.2832f * static_cast<float>(i) / stones;
        s.ball({std::sin(angle) * 0.5f, 0.06f, std::cos(angle) * 0.5f}, {0.26f, 0.2f, 0.24f},
               shade(rgb(0x9AA0A8), i % 2 ? 0.9f : 1.05f), 6, 3);
    }
    for (int i = 0; i < logs; ++i) {
        const float angle = 6.2832f * static_cast<float>(i) / logs;
        // All five logs lean from the circle to the same point, 0.42 above the middle.
        s.limb({std::sin(angle) * 0.36f, 0.04f, std::cos(angle) * 0.36f}, {0, 0.42f, 0}, 0.06f, 0.05f,
               rgb(0x6A4327));
    }
    // Set only after stones and logs, which are to stay solid and throw shadows.
    s.glows = true;
    s.isDetail = true; // fire throws no shadow
    s.dark = 0;
    for (const float size : {1.0f, 0.72f, 0.45f}) {
        // The three flames sit inside each other, turned by 50, 36 and 22.5 degrees so that their
        // six edges don't line up.
        s.at({0, 0.14f, 0}, {0, size * 50, 0}, size);
        s.loft({{0, 0.16f, 0.16f}, {0.2f, 0.24f, 0.24f}, {0.52f, 0.12f, 0.12f, 0.04f}, {0.85f, 0, 0, 0.1f}},
               6, mix(rgb(0xFFF4B0), rgb(0xFF7A20), size));
    }
    return s.model("Fire");
});

// Where windows show somebody: a round stone, darker below his feet, with a rim of gold.
static const SampleModel podium("things/Podium", [] {
    constexpr uint32_t steps = 40;
    constexpr std::pair<float, float> rings[] = {{0.0f, 0.3f}, {0.3f, 0.5f}, {0.6f, 0.9f}, {0.9f, 1.0f}};
    Facets top;
    // One spoke more than steps: the last lies on the first again, so the triangles below need no
    // wrap at the end.
    for (uint32_t i = 0; i <= steps; ++i) {
        const float angle = 6.2832f * static_cast<float>(i) / steps;
        for (const auto& [away, light] : rings) {
            top.corners.emplace_back(std::sin(angle) * away, 0, std::cos(angle) * away);
            top.colors.push_back(shade(rgb(0x6E7894), light));
        }
    }
    const auto length = static_cast<uint32_t>(std::size(rings));
    for (uint32_t step = 0; step < steps; ++step) {
        // Stops one short of the spoke's last corner, or the rim would be joined to the middle of
        // the next spoke. With four rings, step 0 takes i = 0, 1, 2; i = 0 gives 0, 1, 5 and 0, 5,
        // 4. The latter has no area, as 0 and 4 both lie in the middle.
        for (uint32_t i = step * length; i + 1 < (step + 1) * length; ++i) {
            top.triangles.insert(top.triangles.end(),
                                 {i, i + 1, i + length + 1, i, i + length + 1, i + length});
        }
    }
    Sculptor s;
    s.isDetail = true;
    s.add(std::move(top));
    // The inner edge meets the stone at 0.9 but lies 0.005 lower, so the two never share a plane
    // and flicker.
    s.loft({{-0.05f, 0.97f, 0.97f}, {-0.005f, 0.97f, 0.97f}, {-0.005f, 0.9f, 0.9f}}, steps, rgb(0xE3B45A));
    s.loft({{-0.22f, 1.06f, 1.06f}, {-0.07f, 1.1f, 1.1f}, {-0.05f, 1.06f, 1.06f}}, steps, rgb(0x4B546E));
    return s.model("Podium");
});

// A gate to another field: a ring of stones around a light that slowly turns. It has the clips of all who
// stand in fields, though nothing moves it.
static const SampleModel warpPoint("npcs/warppoint/WarpPoint", [] {
    Sculptor s;
    const Color stone = rgb(0xA9ABB4), glow = rgb(0x8FF4F0);
    s.crease = 20;
    s.addBone("Bip01", "", {});
    // A bone of its own, at the height of the ring's centre, lets the light turn while the stones
    // stand still.
    s.addBone("Light", "Bip01", {0, 1.35f, 0});
    s.on("Bip01");
    s.loft({{0, 1.7f, 1.1f}, {0.18f, 1.55f, 0.95f}}, 10, stone);
    for (int i = 0; i < 16; ++i) {
        const float angle = 22.5f * static_cast<float>(i), turn = angle * 0.01745f;
        // Sixteen steps of 22.5 degrees close the circle, and turning by -angle points each block
        // at the centre. A block is 0.52 wide and its share of the circle only about 0.49, so
        // neighbours overlap and leave no gap.
        s.at({std::sin(turn) * 1.25f, 1.35f + std::cos(turn) * 1.25f, 0}, {0, 0, -angle});
        s.box({}, {0.52f, 0.46f, 0.5f}, shade(stone, i % 2 ? 0.9f : 1.05f), 1.08f);
    }
    s.on("Light");
    s.at({}, {90, 0, 0});
    s.dark = 0;
    s.glows = true;
    s.loft({{-0.03f, 1.05f, 1.05f}, {0, 1.05f, 1.05f}}, 14, glow);
    s.isDetail = true;
    for (const float side : {-1.0f, 1.0f}) {
        for (const float size : {0.78f, 0.5f, 0.24f}) {
            // Smaller discs stand out further, 0.013, 0.03 and 0.046, so each is seen before the
            // larger one, from either side.
            const float out = side * 0.06f * (1 - size);
            s.loft({{out - 0.02f, size, size * 0.86f}, {out + 0.02f, size, size * 0.86f}}, 12,
                   mix(glow, rgb(0xFFFFFF), 0.9f - size));
        }
    }
    ModelContent gate = s.model("Gate");
    Moves moves({{"Bip01", {}}, {"Light", {}}}, {});
    for (const char* clip : {"Idle", "Walk", "Run", "Slash", "Hit", "Die"}) {
        // One turn in eight seconds. 0 and 360 degrees are the same position, so the clip repeats
        // without a jump, and the quarters between them give the turn its direction.
        moves.add(clip, {{"Light",
                          {{0, {}}, {2, {0, 0, 90}}, {4, {0, 0, 180}}, {6, {0, 0, 270}}, {8, {0, 0, 360}}}}});
    }
    gate.clips = std::move(moves.clips);
    return gate;
});

} // namespace game
