#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "core/containers/Maybe.h"
#include "core/values/Amount.h"

namespace game {

class Image;
class Label;
class Monster;
class MonsterInfo;
class MonsterShield;
class RaceType;
class SceneObject;
class SkillBuffUnit;
class Texture;
enum class AttributeType : int32_t;
enum class BaseAbilityClassType : int32_t;
enum class FriendType : int32_t;
enum class JobType : int32_t;
enum class MonsterAbilityType : int32_t;
enum class MonsterStateType : int32_t;

// What players read of characters and monsters. Labels, images and objects may be absent.
namespace MonsterDescTool {

// --- Names and descriptions ---

std::string BuildName(const RaceType& raceType); // empty for none
std::string BuildName(const MonsterInfo& info);
std::string BuildName(const Monster& monster); // a player's character has its own
// By the text of a race, which may stand behind a point: "boss.Wolf".
std::string BuildName(std::string_view raceType);
std::string BuildNameWithLevel(const MonsterInfo& info); // "Lv.12 Wolf"
std::string BuildDesc(const RaceType& raceType);

std::string BuildClassName(BaseAbilityClassType classType);
std::string BuildJobName(JobType job);
std::string BuildJobDesc(JobType job);
std::string BuildMasteryName(int32_t type);
std::string BuildMasteryDesc(int32_t type);
std::string BuildRaceGroupName(std::string_view raceGroupType); // the name of a MonsterRaceGroupType
std::string BuildStateName(MonsterStateType type);
Text BuildStateName(MonsterStateType type, bool returnNull); // absent for one that players do not know
std::string BuildFriendType(FriendType type);
std::string BuildPrefName(int32_t prefId); // of a tendency
std::string BuildShowDownTier(int32_t tier);
std::string BuildItemCraftCategory(std::string_view category);
std::string BuildCastleBattleTowerName(int32_t towerIdx);
std::string BuildCastleBattleTowerName(std::string_view towerId); // "tower_3"
std::string BuildAttrName(AttributeType attrType);
std::string BuildMagicAttrName(const MonsterInfo& info); // that of its race, empty without a row
std::string GetMagicAttrIconName(int32_t magicAttrType); // the picture of an AttributeType; empty for others
std::string BuildRaceBonus(const MonsterInfo& info);     // empty: races have none

// --- Abilities and what changes them ---

// With showMaxVal also the most that it can reach, "Critical (Max:80%)".
std::string BuildAbilityTypeName(const RaceType& raceType, MonsterAbilityType type, bool showMaxVal = false);
// "12,000" or "15%", as the ability is counted. Some are kept as factors around 1: 1.2 is 20% unless `isInc`
// says that it is what something adds. Empty for what players do not see.
std::string BuildAbilityValue(MonsterAbilityType type, float val, bool isInc);
std::string BuildAmount(
    const Maybe<Amount>& amount); // "1,500", "2.50", " 15%"; a rate brings the space before it
std::string BuildAmount(Amount::Type type, float val);
std::string BuildBufText(const RaceType& raceType, const SkillBuffUnit& unit); // "Speed 15%"
std::string BuildShield(const MonsterShield& shield);                          // "Shield 50"
// Whether players see a fraction of the number. They never do of a whole one, however large it is.
bool hasDecimalPoint(float val);

void SetText(Label* txt_type, Label* txt_val, const RaceType& raceType, MonsterAbilityType type, float val,
             bool isInc, bool showMaxVal);
// Behind the value stands what it is made of, "150(100+50)", unless it is that of the base or finalOnly.
void SetText(Label* txt_type, Label* txt_val, const RaceType& raceType, MonsterAbilityType type,
             const Amount& val, float baseVal, bool finalOnly);
void SetAmountMinMaxText(Label* txt_val, const Amount& valMin, const Amount& valMax); // "10 ~ 20"
void setAbilityIcon(Image* icon, MonsterAbilityType abilType);

// --- Portraits and stars ---

void SetPortraitIcon(Image* icon, const RaceType& raceType); // stays as it is without a row
Texture* GetPortraitSprite(const RaceType& raceType);        // or null
// Shows one of the children "1" to "5", by a grade from 0.
void SetGrade(int32_t grade, SceneObject* gradeStar);

} // namespace MonsterDescTool
} // namespace game
