#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "data/characters/ChaoGrade.h"

namespace game {

// What players read of those who kill others. Their grade goes by how many they killed.
namespace ChaoDescTool {

std::string buildGradeName(std::string_view step); // "grade_1"
std::string GetCalcChaoNickName(ChaoGrade step);   // empty for the peaceful
std::string GetCalcChaoNickName(int32_t killCount);

// The colour of a grade, such as "ff6600"; the default for a grade without a colour.
std::string GetCalcChaoNameHexColor(ChaoGrade step, std::string_view defaultColor);
std::string GetCalcChaoNameHexColor(int32_t killCount, std::string_view defaultColor);
// A character's name in that colour, or as it is.
std::string ConvertTextToColorText(const std::string& name, ChaoGrade step, bool tempClose,
                                   std::string_view defaultColor);

} // namespace ChaoDescTool
} // namespace game
