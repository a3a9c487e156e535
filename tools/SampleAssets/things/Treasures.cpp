/*
 * Builds the chest and the pile of coins that fallen enemies leave. Both are made of a few boxes
 * and lofts, moved into place with at(), which holds for each shape that follows until it is
 * called again.
 */
#include <cmath>

#include "engine/sculpt/Sculptor.h"
#include "tools/SampleAssets/SampleModel.h"

// What the dead leave behind.
namespace game {

static const SampleModel chest("things/Chest", [] {
    Sculptor s;
    const Color wood = rgb(0xA8672F), gold = rgb(0xF2B93B);
    s.crease = 20;
    s.box({0, 0.2f, 0}, {0.8f, 0.4f, 0.5f}, wood);
    // Turned by -90, the loft runs along x from -0.4 to 0.4. It is a whole cylinder whose lower
    // half sinks into the box, so only a round lid shows.
    s.at({-0.4f, 0.4f, 0}, {0, 0, -90});
    s.loft({{0, 0.26f, 0.26f}, {0.8f, 0.26f, 0.26f}}, 10, shade(wood, 1.1f));
    s.isDetail = true;
    for (const float x : {-0.28f, 0.28f}) {
        s.at({x - 0.05f, 0.4f, 0}, {0, 0, -90});
        s.loft({{0, 0.275f, 0.275f}, {0.1f, 0.275f, 0.275f}}, 10, gold);
        // Back to the plain frame, or this box and the lock after the loop would be turned like
        // the lid.
        s.at({});
        s.box({x, 0.2f, 0}, {0.1f, 0.42f, 0.53f}, gold);
    }
    s.box({0, 0.38f, 0.27f}, {0.14f, 0.17f, 0.06f}, gold);
    return s.model("Chest");
});

static const SampleModel coins("things/Coins", [] {
    Sculptor s;
    for (int i = 0; i < 7; ++i) {
        const float angle = static_cast<float>(i) * 2.4f, away = i > 0 ? 0.12f : 0;
        // The first coin lies in the middle, the others around it at three heights. Coin 5 lies at
        // 0.08, tilted by 16 and 10 degrees.
        s.at({std::sin(angle) * away, 0.03f * static_cast<float>(i % 3) + 0.02f, std::cos(angle) * away},
             {8 * static_cast<float>(i % 3), 0, 10 * static_cast<float>(i % 2)});
        s.loft({{0, 0.08f, 0.08f}, {0.03f, 0.08f, 0.08f}}, 8, rgb(0xFFD23F));
    }
    return s.model("Coins");
});

} // namespace game
