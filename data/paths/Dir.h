#pragma once

#include "core/generic/Enum.h"
#include "core/ids/GridPos.h"

namespace game::JPSPlus {

// The directions in which one walks over a grid, anticlockwise. Rows grow downward.
GAME_ENUM(Dir, Null = -1, Down, DownRight, Right, UpRight, Up, UpLeft, Left, DownLeft, All)

inline constexpr int32_t DirCount = 8;

constexpr bool isDiagonal(Dir dir) {
    return static_cast<int32_t>(dir) % 2 != 0;
}

// The direction after so many turns of 45 degrees, anticlockwise.
constexpr Dir turned(Dir dir, int32_t eighths) {
    return static_cast<Dir>((static_cast<int32_t>(dir) + eighths) & 7);
}

inline constexpr GridPos steps[DirCount] = {{0, 1},  {1, 1},   {1, 0},  {1, -1},
                                            {0, -1}, {-1, -1}, {-1, 0}, {-1, 1}};

// One step in a direction.
constexpr GridPos stepOf(Dir dir) {
    return steps[static_cast<int32_t>(dir)];
}

} // namespace game::JPSPlus
