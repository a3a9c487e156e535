#pragma once

#include <string>
#include <string_view>

namespace game {

class RaceType;
enum class BaseAbilityClassType : int32_t;

// What players read of characters and monsters.
namespace MonsterDescTool {

std::string BuildName(const RaceType& raceType); // empty for none
std::string BuildDesc(const RaceType& raceType);
std::string BuildClassName(BaseAbilityClassType classType);
std::string BuildRaceGroupName(std::string_view raceGroupType); // the name of a MonsterRaceGroupType

} // namespace MonsterDescTool
} // namespace game
