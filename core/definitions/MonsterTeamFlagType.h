#pragma once

#include <cstdint>

#include "core/values/Color.h"

// The numbers that tell the sides of a battle apart. Flags 0 to 9 are sides that players fight for; they
// oppose each other in pairs.
namespace game::MonsterTeamFlagType {

constexpr int32_t Red = 0;
constexpr int32_t Blue = 1;
constexpr int32_t Black = 2;
constexpr int32_t White = 3;
constexpr int32_t Red2 = 4;
constexpr int32_t Blue2 = 5;
constexpr int32_t Black2 = 6;
constexpr int32_t White2 = 7;
constexpr int32_t Violet = 8;
constexpr int32_t Orange = 9;
constexpr int32_t MaxCount = 10;
constexpr int32_t Gate = 20;
constexpr int32_t Guard = 30;
constexpr int32_t Draw = 100;
constexpr int32_t DropBox = 999;
constexpr int32_t Observer = -1;

// How the sides are shown, which does not follow their names.
constexpr Color color_Red{1, 0.8f, 0};
constexpr Color color_Blue{0.6f, 1, 0.2f};
constexpr Color color_Black{0, 0.8f, 1};
constexpr Color color_White{1, 0.2f, 0.8f};
constexpr Color color_Red2{1, 0.2f, 0.4f};
constexpr Color color_Blue2{0.4f, 1, 1};
constexpr Color color_Black2{1, 0.6f, 0.8f};
constexpr Color color_White2{1, 0.8f, 0.6f};
constexpr Color color_Violet{0.8f, 0.4f, 1};
constexpr Color color_Orange{1, 0.4f, 0};

// The other flag of the pair, Draw for a flag that has none.
int32_t getEnemy(int32_t team);

// "red" to "orange", and "observer" for all others.
const char* getTeamFlagName(int32_t teamFlag);

// White for a flag that is no side.
Color getColor(int32_t teamFlag);

} // namespace game::MonsterTeamFlagType
