#pragma once

#include <string>
#include <string_view>

namespace game {

class Amount;
class MonsterShield;
class RaceType;
class SkillBuffUnit;
enum class BaseAbilityClassType : int32_t;
enum class MonsterAbilityType : int32_t;
enum class MonsterStateType : int32_t;

// What players read of characters and monsters.
namespace MonsterDescTool {

std::string BuildName(const RaceType& raceType); // empty for none
std::string BuildDesc(const RaceType& raceType);
std::string BuildClassName(BaseAbilityClassType classType);
std::string BuildRaceGroupName(std::string_view raceGroupType); // the name of a MonsterRaceGroupType
std::string BuildStateName(MonsterStateType type);              // empty for one that players do not know

// --- What changes in a fight ---

std::string BuildAbilityTypeName(const RaceType& raceType, MonsterAbilityType type);
std::string BuildAmount(const Amount& amount);                                 // "1,500", "2.50", " 15%"
std::string BuildBufText(const RaceType& raceType, const SkillBuffUnit& unit); // "Speed 15%"
std::string BuildShield(const MonsterShield& shield);                          // "Shield 50"

} // namespace MonsterDescTool
} // namespace game
