/*
 * Builds square grids to walk in and picks movable cells from them. All choices come from the one
 * generator that the caller passes by reference, so the order of the draws is part of the result:
 * one draw more changes what a seed gives from there on.
 */
#include "tests/support/battle/GridMaps.h"

#include <algorithm>

namespace game::GridMaps {
namespace {

// A random number from the first to the last one.
int32_t draw(std::mt19937& random, int32_t first, int32_t last) {
    // Both ends count: for 4 to 16 the remainder by 13 is 0 to 12, then 4 is added. The last
    // number must not be below the first, as 0 to -1 would divide by 0.
    return first + static_cast<int32_t>(random() % static_cast<uint32_t>(last - first + 1));
}

void fill(CollisionData& grid, GridPos corner, GridPos size, uint8_t val) {
    for (int32_t y = corner.Y; y < corner.Y + size.Y; ++y) {
        for (int32_t x = corner.X; x < corner.X + size.X; ++x) grid.setData(x, y, val);
    }
}

} // namespace

CollisionData openGround(int32_t size, int32_t obstacles, std::mt19937& random) {
    CollisionData grid(size, size);
    for (int32_t i = 0; i < obstacles; ++i) {
        const int32_t x = draw(random, 0, size - 1), y = draw(random, 0, size - 1);
        const int32_t w = draw(random, 4, 16), h = draw(random, 4, 16);
        fill(grid, {x, y}, {w, h}, CollisionData::Blocked);
    }
    return grid;
}

CollisionData rooms(int32_t size, std::mt19937& random) {
    constexpr int32_t room = 12;
    CollisionData grid(size, size);
    for (int32_t wall = 0; wall < size; wall += room) {
        fill(grid, {wall, 0}, {1, size}, CollisionData::Blocked);
        fill(grid, {0, wall}, {size, 1}, CollisionData::Blocked);
    }
    for (int32_t y = 0; y < size; y += room) {
        for (int32_t x = 0; x < size; x += room) {
            // From 1 to 11, so that no door lies where two walls cross. Both walls of the room use
            // this offset.
            const int32_t door = draw(random, 1, room - 1);
            // Three of the four values open the wall, and each wall has its own draw.
            if (draw(random, 0, 3) > 0) grid.setData(x, y + door, CollisionData::Movable);
            if (draw(random, 0, 3) > 0) grid.setData(x + door, y, CollisionData::Movable);
        }
    }
    return grid;
}

CollisionData maze(int32_t size, std::mt19937& random) {
    CollisionData grid(size, size);
    fill(grid, {0, 0}, {size, size}, CollisionData::Blocked);
    std::vector<GridPos> way = {{1, 1}};
    grid.setData(1, 1, CollisionData::Movable);
    while (!way.empty()) {
        const GridPos here = way.back();
        std::vector<GridPos> steps;
        for (const GridPos step : {GridPos{1, 0}, {-1, 0}, {0, 1}, {0, -1}}) {
            // Still blocked two cells on means not reached yet. Opening only such cells, with the
            // wall between, never closes a loop.
            if (grid.getData(here.X + 2 * step.X, here.Y + 2 * step.Y) == CollisionData::Blocked)
                steps.push_back(step);
        }
        if (steps.empty()) {
            // A dead end: go back along the way until a cell has a step left.
            way.pop_back();
            continue;
        }
        const GridPos step = steps[random() % steps.size()];
        for (const int32_t far : {1, 2})
            grid.setData(here.X + far * step.X, here.Y + far * step.Y, CollisionData::Movable);
        way.push_back({here.X + 2 * step.X, here.Y + 2 * step.Y});
    }
    return grid;
}

GridPos movableCell(const CollisionData& grid, std::mt19937& random) {
    // Needs a grid with at least one movable cell, or it never returns.
    while (true) {
        const GridPos cell{draw(random, 0, grid.w() - 1), draw(random, 0, grid.h() - 1)};
        if (grid.isMovable(cell.X, cell.Y)) return cell;
    }
}

} // namespace game::GridMaps
