/*
 * Tries one means after the other to get a walker out of a wall: the place itself, a slide beside
 * it, then the cells around.
 */
#include "battle/world/WayOut.h"

#include <algorithm>
#include <vector>

#include "battle/world/BattleWorld.h"

namespace game {

Vector3 wayOut(const BattleWorld& world, const Vector3& place) {
    if (world.isMovable(place)) return place;
    const auto isOpen = [&](const GridPos& cell) {
        return world.isMovable(cell) && world.Unclosed(cell.X, cell.Y);
    };
    const Vector3 beside = world.getSlidedStop(place);
    if (isOpen(world.convertToGridPos(beside))) return beside;
    constexpr float nearby = 40; // metres
    std::vector<GridPos> cells;
    BattleWorld::getGridPosList(cells, world.convertToGridPos(place), nearby);
    // Takes the first open cell in the order that the list gives, without comparing distances.
    const auto out = std::ranges::find_if(cells, isOpen);
    return out == cells.end() ? place : world.convertToScreenPos(*out);
}

} // namespace game
