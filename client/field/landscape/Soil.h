#pragma once

#include "core/generic/Enum.h"
#include "core/values/Color.h"
#include "engine/sculpt/Colors.h"

namespace game {

class Authored;

// What stands where a drawing has cliffs.
GAME_ENUM(Cliffs, Rocks, Walls, Trees);

// What the land of a field is made of. As it is, a green meadow between grey rocks.
struct Soil {
    Color low = rgb(0x5F9E50), high = rgb(0x93BE62); // its ground, in patches
    Color rock{1, 1, 1, 1};                          // tints its rocks and walls
    Color shine{0, 0, 0, 0}; // of the signs on its standing stones, and of what glows between bare rocks
    Cliffs cliffs = Cliffs::Rocks;
    bool isBare = false; // nothing grows there, and rocks lie around it in place of a forest

    void authored(Authored& fields);
};

} // namespace game
