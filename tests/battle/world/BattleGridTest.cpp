/*
 * Checks how a grid of one-metre cells turns world positions into cells, follows lines, finds free
 * places, moves walkers, takes colliders and builds paths. Most tests draw a small field as
 * strings, where the first string is row y = 0, the index in the string is x and an "x" is a wall,
 * and then lay a BattleGrid over it. Expected positions are mostly cell middles, so that one value
 * names both a cell and the exact point a method has to return. Colliders belong to the grid,
 * while the field data below it can serve several grids.
 */
#include "battle/world/BattleGrid.h"

#include <gtest/gtest.h>

#include "battle/world/NavPath.h"
#include "battle/world/RectBoundCollider.h"
#include "data/field/CollisionData.h"
#include "tests/support/LogCapture.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/battle/DrawnField.h"

namespace game {
namespace {

// A position in the middle of a cell of a field that is not turned.
Vector3 in(int32_t x, int32_t y) {
    return {static_cast<float>(x) + 0.5f, 0, static_cast<float>(y) + 0.5f};
}

// Joins the points without a separator, so a whole path compares with one string literal.
std::string text(const std::vector<Vector3>& points) {
    std::string text;
    for (const Vector3& point : points) text += point.ToString();
    return text;
}

TEST(BattleGrid, CellsAreMetresAroundTheMiddleOfTheTurnedField) {
    struct Case {
        float rot;
        Vector3 offset; // from the middle
        GridPos cell;
    };
    // A field of 100 by 100 has its middle at the corner of cell 50,50. Unturned, an offset of
    // -0.1 and 2.9 gives 49.9 and 52.9, hence cell 49,52. Turned by 90, the offset's z counts
    // along x and its x against y: 50 + 2.5 and 50 - 0.3 give 52,49. At 45, ten metres split into
    // 7.07 on both axes, hence 57,57.
    const Case cases[] = {{0, {}, {50, 50}},
                          {0, {-0.1f, 7, 2.9f}, {49, 52}},
                          {90, {0.3f, 0, 2.5f}, {52, 49}},
                          {45, {0, 0, 10}, {57, 57}}};
    for (const Case& c : cases) {
        FieldData field;
        field.sizex = field.sizez = 100;
        field.centerPos = Vec3{1000, 30, -20};
        field.rot = c.rot;
        const BattleGrid grid(field, true, true);
        const Vector3 middle{1000, 30, -20};
        EXPECT_EQ(grid.convertToGridPos(middle + c.offset), c.cell) << c.rot;
        const Vector3 center = grid.convertToScreenPos(c.cell);
        EXPECT_EQ(grid.convertToGridPos(center), c.cell);
        EXPECT_EQ(center.y, 30);
        // The middle of a cell is at most half its diagonal away from a point inside it, about
        // 0.707. Height is left out because the middle takes the field's 30, whatever the offset's
        // y is.
        EXPECT_LE(
            Vector3::Distance({center.x, 0, center.z}, {middle.x + c.offset.x, 0, middle.z + c.offset.z}),
            0.71f);
    }
}

TEST(BattleGrid, ClipsPositionsToTheNearestCell) {
    const DrawnField field({"000", "000"});
    const BattleGrid grid(field.data, true, true);
    // The field is 3 by 2 cells. Clipping yields the middle of the nearest cell, not the nearest
    // point: 1.9 lies within the field, yet it becomes 1.5 because z was outside.
    for (const auto& [pos, clipped] :
         {std::pair(Vector3{-5, 4, 0.2f}, in(0, 0)), {{1.9f, 0, 99}, in(1, 1)}}) {
        EXPECT_EQ(grid.isValidPosInWorld(pos), false);
        Vector3 moved = pos;
        grid.clipPosInWorld(moved);
        EXPECT_EQ(moved, clipped);
    }
}

TEST(BattleGrid, LinesEndBeforeWallsAndCutNoCorners) {
    const DrawnField field({"000000", //
                            "0x0000", //
                            "0000x0", //
                            "000000"});
    const BattleGrid grid(field.data, true, true);
    struct Case {
        GridPos s, e;
        bool free;
        GridPos collided;
    };
    // The collided cell is the last one reached before the obstacle, or the end if the line is
    // free. From 1,0 to 0,1 the wall at 1,1 touches the step diagonally, which is enough to stop
    // it. A line that begins in a wall, like 1,1 to 3,1, stays at its start, and leaving the field
    // at 4,3 counts as hitting a wall.
    const Case cases[] = {{{0, 0}, {5, 0}, true, {5, 0}},  {{0, 2}, {5, 2}, false, {3, 2}},
                          {{0, 0}, {2, 2}, false, {0, 0}}, {{1, 0}, {0, 1}, false, {1, 0}},
                          {{2, 0}, {4, 1}, true, {4, 1}},  {{1, 1}, {3, 1}, false, {1, 1}},
                          {{4, 3}, {4, 9}, false, {4, 3}}, {{3, 3}, {3, 3}, true, {3, 3}}};
    for (const Case& c : cases) {
        GridPos collided;
        EXPECT_EQ(grid.getEndOfMovablePos(c.s, c.e, collided), c.free)
            << c.s.ToString() << '-' << c.e.ToString();
        EXPECT_EQ(collided, c.collided) << c.s.ToString() << '-' << c.e.ToString();
    }
    // A free line returns the given end itself, not the middle of its cell. A blocked one returns
    // the middle of the last free cell.
    const Vector3 exact{5.2f, 0, 0.9f};
    EXPECT_TRUE(grid.getCollidingPos(in(0, 0), exact).Equals(exact));
    EXPECT_EQ(grid.getCollidingPos(in(0, 2), in(5, 2)), in(3, 2));
}

TEST(BattleGrid, FindsTheNextFreePlacePastSmallPockets) {
    const DrawnField field({"xxxxxxxxxxxxxxxxxx", //
                            "xx0xx0000000000000", //
                            "xxxxxxxxxxxxxxxxxx"});
    const BattleGrid grid(field.data, true, true);
    // Without a second position the lone free cell at x 2 is passed over and the open row from x 5
    // on is taken. With one, the first free cell on the way to it will do, even a pocket.
    EXPECT_EQ(grid.getNearestMovablePosFromImmovable(in(0, 1)), in(5, 1));
    EXPECT_EQ(grid.getNearestMovablePosFromImmovable(in(0, 1), in(9, 1)), in(2, 1)) << "towards the hero";
    const Vector3 free{7.1f, 0, 1.2f};
    EXPECT_TRUE(grid.getNearestMovablePosFromImmovable(free).Equals(free));
    // Cell 3,1 is a wall with a free neighbour at 2,1. From 0,1 the neighbours are walls or
    // outside, so the position comes back as it was.
    EXPECT_EQ(grid.getSlidedStop({3.2f, 0, 1.5f}), in(2, 1));
    EXPECT_EQ(grid.getSlidedStop(in(0, 1)), in(0, 1)) << "no way out";
}

TEST(BattleGrid, FindsAFreePlaceFromAnyDistanceAtOnce) {
    const DrawnField field({"000000", //
                            "0xx000", //
                            "0xx000", //
                            "000000"});
    const BattleGrid grid(field.data, true, true);
    // Every step of a line that is short enough to walk it.
    const auto walked = [&](const GridPos& s, const GridPos& e) {
        GridPos found = e;
        const FieldData plain; // has no grid, so that it looks everywhere
        const BattleGrid open(plain, true, true);
        open.getNearestMovablePosFromImmovable(s, e, found,
                                               [&](int32_t x, int32_t y) { return grid.isMovable(x, y); });
        return found;
    };
    GridPos found;
    // The starts reach far beyond the 6 by 4 field. Two of the targets are walls and two lie
    // outside, so the direct search has to agree with the walked line where it enters the field,
    // crosses it or misses it.
    for (int32_t y = -9; y <= 13; ++y) {
        for (int32_t x = -9; x <= 15; ++x) {
            for (const GridPos& e : {GridPos{2, 2}, {1, 1}, {-7, 3}, {12, -5}}) {
                grid.getNearestMovablePosFromImmovable({x, y}, e, found);
                EXPECT_EQ(found, walked({x, y}, e)) << x << ',' << y << " to " << e.ToString();
            }
        }
    }

    // Negating lowest itself would overflow, so one is added first, which gives the largest
    // int32_t.
    constexpr int32_t lowest = std::numeric_limits<int32_t>::min(), highest = -(lowest + 1);
    // The distance between such ends doesn't fit into an int32_t, and walking the line cell by
    // cell would take billions of steps. The last line runs along row 9, below the field, meets no
    // free cell and so ends at its target.
    const std::tuple<GridPos, GridPos, GridPos> far[] = {{{lowest, 2}, {2, 2}, {0, 2}},
                                                         {{highest, highest}, {3, 2}, {4, 3}},
                                                         {{lowest, lowest}, {highest, highest}, {0, 0}},
                                                         {{2, 1}, {2, lowest}, {2, 0}},
                                                         {{lowest, 9}, {highest, 9}, {highest, 9}}};
    for (const auto& [s, e, expected] : far) {
        EXPECT_EQ(grid.getNearestMovablePosFromImmovable(s, e, found), expected == e);
        EXPECT_EQ(found, expected) << s.ToString() << " to " << e.ToString();
    }
    // A coordinate beyond the range of int32_t still has to lead to the edge of its row.
    EXPECT_EQ(grid.getNearestMovablePosFromImmovable({-1e30f, 0, 2.5f}), in(0, 2));
}

TEST(BattleGrid, WalkersSlideAlongWalls) {
    const DrawnField field({"00000", //
                            "00000", //
                            "xxxx0"});
    const BattleGrid grid(field.data, true, true);
    const float diagonal = std::sqrt(0.5f);
    // The first half metre adds 0.35 to z and reaches 1.85. Another 0.35 would enter the wall row
    // at z 2, so from there on just x advances, and it gets its full share of both metres.
    EXPECT_EQ(grid.walk({0.5f, 0, 1.5f}, {diagonal, 0, diagonal}, 2),
              Vector3(0.5f + 2 * diagonal, 0, 1.5f + diagonal / 2));
    // Straight ahead is a wall, so the whole metre is spent sideways.
    EXPECT_EQ(grid.walk({2.5f, 0, 1.9f}, Vector3::forward, 1), Vector3(3.5f, 0, 1.9f)) << "aside";
    EXPECT_EQ(grid.walk(in(0, 0), Vector3::right, 0), in(0, 0));
    EXPECT_TRUE(std::isfinite(grid.walk(in(0, 0), Vector3::right, INFINITY).x)) << "comes to an end";
    EXPECT_EQ(grid.getSlidedPos({1.8f, 0, 1.8f}, {1.9f, 0, 2.1f}), Vector3(1.9f, 0, 1.8f));
}

TEST(BattleGrid, CollidersBlockTheirCellsWhileTheyAreThere) {
    const FieldData field;
    BattleGrid grid(field, true, true);
    const auto blocked = [&] {
        std::string cells;
        // For the first collider, centred on 10,10 with half sizes 2 and 1, the first three cells
        // lie on its border, the next two inside it and 13,10 beyond it.
        for (const GridPos& cell : {GridPos{12, 10}, {8, 11}, {10, 11}, {10, 10}, {11, 10}, {13, 10}}) {
            cells += grid.isMovable(cell) ? '0' : 'x';
        }
        return cells;
    };
    grid.addDynamicCollider(1, std::make_shared<RectBoundCollider>(GridPos{10, 10}, GridPos{2, 1}, false));
    EXPECT_EQ(blocked(), "xxx000") << "the outline";
    // An id that is in use is refused, so a collider has to be removed before its id can be given
    // to another.
    EXPECT_THROW(grid.addDynamicCollider(1, nullptr), ArgumentException);
    grid.addDynamicCollider(2, std::make_shared<RectBoundCollider>(GridPos{10, 10}, GridPos{1, 0}, true));
    EXPECT_EQ(blocked(), "xxxxx0");
    grid.removeDynamicCollider(1);
    EXPECT_EQ(blocked(), "000xx0");
    EXPECT_EQ(roundTrip(RectBoundCollider({3, 4}, {1, 2}, true))->center, (GridPos{3, 4}));
}

TEST(BattleGrid, ABattleBlocksCellsForItselfAlone) {
    const DrawnField field({"000", "000"});
    BattleGrid one(field.data, true, true);
    const BattleGrid other(field.data, true, true);
    // Both grids share the field data, so a blocked cell written there would show up in the other
    // grid and in later ones.
    one.addStaticCollider({1, 1});
    one.addStaticCollider({2, 1});
    EXPECT_FALSE(one.isMovable(1, 1));
    EXPECT_FALSE(one.isMovable(2, 1));
    EXPECT_TRUE(other.isMovable(1, 1));
    EXPECT_TRUE(BattleGrid(field.data, true, true).isMovable(1, 1)) << "nor for battles that come later";
}

TEST(BattleGrid, ListsTheCellsAroundOneTheNearestFirst) {
    std::vector<GridPos> cells;
    BattleGrid::getGridPosList(cells, {5, 5}, 3.9f);
    // Nearness counts steps along x and y together: 6,6 is two steps away and comes after 7,5,
    // though it is closer in a straight line. A range of 3.9 ends after two steps, and a range of
    // 1 leaves the cell itself.
    const std::vector<GridPos> expected = {{5, 5}, {6, 5}, {4, 5}, {5, 6}, {5, 4}, {7, 5}, {3, 5},
                                           {5, 7}, {5, 3}, {6, 6}, {4, 6}, {6, 4}, {4, 4}};
    EXPECT_EQ(cells, expected);
    BattleGrid::getGridPosList(cells, {5, 5}, 1);
    // The list still held 13 cells, so a size of 1 also shows that it is emptied before it is
    // filled.
    EXPECT_EQ(cells.size(), 1u);
}

TEST(BattleGrid, PathsLeadAroundWallsToTheExactTarget) {
    const DrawnField field({"00000000", //
                            "0xxxxxx0", //
                            "00000x00", //
                            "00000x0x", //
                            "00000xx0"});
    const BattleGrid grid(field.data, true, true);
    struct Case {
        Vector3 start, target;
        const char* path;
    };
    // The start is not part of the path, the corners are cell middles and the last point is the
    // exact target. Cell 7,4 is free but closed in: 7,3 and 6,4 are walls, and stepping diagonally
    // from 6,3 would cut their corners.
    const Case cases[] = {
        {in(0, 0), {0.7f, 0, 0.2f}, "(0.7, 0.0, 0.2)"},
        {in(0, 0), {6.9f, 0, 0.1f}, "(6.9, 0.0, 0.1)"},
        {in(4, 2),
         {6.2f, 0, 3.4f},
         "(0.5, 0.0, 2.5)(0.5, 0.0, 0.5)(7.5, 0.0, 0.5)(7.5, 0.0, 2.5)(6.5, 0.0, 2.5)(6.2, 0.0, 3.4)"},
        {in(0, 0), in(7, 4), "none"}};
    for (const Case& c : cases) {
        std::vector<Vector3> path;
        EXPECT_EQ(grid.buildPath3(c.start, c.target, path, true) ? text(path) : "none", c.path);
        // Neighbouring way points must see each other, since a walker goes straight from one to
        // the next.
        for (std::size_t i = 1; i < path.size(); ++i) {
            EXPECT_TRUE(
                grid.getEndOfMovablePos(grid.convertToGridPos(path[i - 1]), grid.convertToGridPos(path[i])));
        }
    }
    LogCapture log;
    std::vector<Vector3> path;
    grid.buildPath3(in(0, 0), in(7, 4), path, true, {}, true);
    EXPECT_EQ(log.lines(), std::vector<std::string>{"findPath failed drawn:0,0-7,4"});
}

} // namespace
} // namespace game
