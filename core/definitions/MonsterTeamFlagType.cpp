/*
 * Answers questions about a team flag: its opponent, name and color. Flags outside 0 to 9 get a
 * fallback before the table is read.
 */
#include "core/definitions/MonsterTeamFlagType.h"

namespace game::MonsterTeamFlagType {

namespace {

struct Side {
    const char* name;
    Color color;
};

// Indexed by flag, so the order must follow the constants from Red to Orange.
constexpr Side sides[MaxCount] = {
    {"red", color_Red},       {"blue", color_Blue},     {"black", color_Black},   {"white", color_White},
    {"red2", color_Red2},     {"blue2", color_Blue2},   {"black2", color_Black2}, {"white2", color_White2},
    {"violet", color_Violet}, {"orange", color_Orange},
};

bool isSide(int32_t flag) {
    return flag >= 0 && flag < MaxCount;
}

} // namespace

int32_t getEnemy(int32_t team) {
    // Flipping the lowest bit swaps a pair, such as 4 and 5 or 8 and 9.
    return isSide(team) ? team ^ 1 : Draw;
}

const char* getTeamFlagName(int32_t teamFlag) {
    return isSide(teamFlag) ? sides[teamFlag].name : "observer";
}

Color getColor(int32_t teamFlag) {
    return isSide(teamFlag) ? sides[teamFlag].color : Color{1, 1, 1};
}

} // namespace game::MonsterTeamFlagType
