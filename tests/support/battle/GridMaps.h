#pragma once

#include <random>

#include "data/field/CollisionData.h"

// Large grids to find paths in.
namespace game::GridMaps {

// Open ground with rectangles in the way, each with sides of 4 to 16 cells.
CollisionData openGround(int32_t size, int32_t obstacles, std::mt19937& random);
// Square rooms. Most neighbours are joined by a door.
CollisionData rooms(int32_t size, std::mt19937& random);
// Corridors one cell wide, with a single way between any two places.
CollisionData maze(int32_t size, std::mt19937& random);

GridPos movableCell(const CollisionData& grid, std::mt19937& random);

} // namespace game::GridMaps
