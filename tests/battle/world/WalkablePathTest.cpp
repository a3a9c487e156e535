/*
 * Walks a character round the one blocked cell of a small field, as he must not get stuck there.
 */
#include "battle/world/WalkablePath.h"

#include <gtest/gtest.h>

#include "core/math/PlaneGeometry.h"
#include "tests/support/battle/DrawnField.h"
#include "tests/support/battle/TestBattle.h"

namespace game {
namespace {

TEST(WalkablePath, LeadsPastATreeAlsoFromTheEdgeOfACell) {
    std::vector<std::string_view> rows(12, "00000");
    rows[7] = "00100";
    const DrawnField field(rows);
    const TestBattle battle(field.data);
    const Vector3 from{2.73f, 0, 0.07f}, to{1.99f, 0, 10.41f};
    const NavPath path = walkablePath(battle.world, from, to);
    Vector3 at = from;
    int32_t next = 0;
    // 90 steps of 5/30 add up to 15 units, against some 10.4 in a straight line.
    for (int frame = 0; frame < 90; ++frame) at = path.move(5.0f / 30, at, next, battle.world);
    EXPECT_LT(MathHelper::CalcDist2D(at, to), 0.1f);
}

} // namespace
} // namespace game
