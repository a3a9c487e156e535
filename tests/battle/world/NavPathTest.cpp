/*
 * Checks that a path is built from the world's grid and then walked by distance. The caller keeps
 * the index of the next way point and passes it to each move, and the path has been walked once
 * that index equals the number of points.
 */
#include "battle/world/NavPath.h"

#include <gtest/gtest.h>

#include "battle/world/BattleWorld.h"
#include "core/generic/Exception.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/battle/DrawnField.h"

namespace game {
namespace {

TEST(NavPath, KeepsTheFirstWayPointsAndNoneOfAFailedSearch) {
    const DrawnField field({"000000000000x0", //
                            "0xxxxxxxxxx0xx", //
                            "000000000000xx", //
                            "xxxxxxxxxxx0xx", //
                            "000000000000xx", //
                            "0xxxxxxxxxxxxx", //
                            "00000000000000"});
    // The gaps lie at x 11 in rows 1 and 3 and at x 0 in row 5, so the way has to swing from side
    // to side.
    const BattleWorld world(field.data);
    NavPath path;
    EXPECT_TRUE(path.build(world, {5.5f, 3, 0.5f}, {9.5f, 7, 6.5f}));
    EXPECT_EQ(path.paths.size(), 5u);
    EXPECT_TRUE(path.build(world, {0.5f, 3, 6.5f}, {9.5f, 7, 6.5f}));
    EXPECT_TRUE(path.target().Equals({9.5f, 3, 6.5f})) << "at the height of the start";

    // Cell 13,0 is walled in. The points of the search before must not remain.
    EXPECT_FALSE(path.build(world, {0.5f, 0, 0.5f}, {13.5f, 0, 0.5f}));
    EXPECT_TRUE(path.isNull());
    EXPECT_TRUE(path.isArrived(0));
    EXPECT_THROW(path.target(), InvalidOperationException);
}

TEST(NavPath, IsWalkedFromPointToPoint) {
    const FieldData field;
    const BattleWorld world(field);
    NavPath path;
    path.paths = {{0.005f, 0, 0}, {4, 0, 0}, {4, 0, 3}};
    struct Case {
        float dist;
        Vector3 end;
        int32_t idx;
    };
    // The path is 7 long. Walking 5 uses 4 up to the corner and 1 beyond it, while 99 stops at the
    // end.
    for (const Case& c : {Case{0, {}, 0}, {1.5f, {1.5f, 0, 0}, 1}, {5, {4, 0, 1}, 2}, {99, {4, 0, 3}, 3}}) {
        int32_t idx = 0;
        EXPECT_EQ(path.move(c.dist, {}, idx, world), c.end) << c.dist;
        EXPECT_EQ(idx, c.idx) << c.dist;
        EXPECT_EQ(path.isArrived(idx), c.idx == 3);
    }
    EXPECT_EQ(roundTrip(path)->paths.size(), 3u);
}

} // namespace
} // namespace game
