#pragma once

#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

#include "client/tools/balance/BalanceMonsterSpawn.h"

namespace game {

// Reads the script of a team. A line "//" begins its next unit, "break" ends the script, and what has no
// comma is a comment:
//
//     race, Crusader
//     level, 30
//     count, 2
//     item, type=FineSword_A, strengthen=10, grade=Num2
//     skill, type=10, level=5
class BalanceTextParser {
public:
    // Reads a file of the game's own data: "/BalanceTool/TeamBlack.txt". Throws for a file that is not there
    // and, with the line's number, for a value that is none.
    static std::vector<BalanceMonsterSpawn::SpawnUnit> ReadFile(const std::string& filepath);
    static std::string DeleteSpacing(std::string_view line); // without its blanks; tabs stay
    static std::filesystem::path dataFolder();
};

} // namespace game
