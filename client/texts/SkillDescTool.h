#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "core/values/Color.h"

namespace game {

class MonsterAbilityContext;
class MonsterInfo;
class RaceType;
class SetterBase;
class SkillData;
enum class AttributeType : int32_t;

// What players read of skills.
//
// A description names the skill's own values in braces, "Hits for {oper0.damageOp.dmgRate}": SkillValues.cpp
// lists all of them. "(1)" or "(2)" within the braces asks for that many decimals. Whole numbers have none.
namespace SkillDescTool {

std::string buildName(const SkillData& data);
std::string buildName(const RaceType& raceType, int32_t skillType);

// The skill's description, with the values that it has for its owner.
std::string buildDesc(const std::shared_ptr<MonsterInfo>& monsterInfo, const SkillData& data);
std::string buildDesc(const MonsterAbilityContext& context, const SkillData& data);
// The same with any text.
std::string skillDataFmtString(const std::shared_ptr<MonsterInfo>& monsterInfo, const SkillData& skillData,
                               std::string_view fmt);
std::string skillDataFmtString(const MonsterAbilityContext& context, const SkillData& skillData,
                               std::string_view fmt);
// The value for one place of a description, whose key has its braces. An unknown one stays as it is; one that
// the skill has no value for says so in red.
std::string getValueFromSkillData(const MonsterAbilityContext& context, const SkillData& data,
                                  std::string_view key);

std::string buildLevelEffect(const SkillData& skill, int32_t lv); // what the level changes
std::string doBuildLevelValue(const SetterBase& setter);
void Append(std::string& builder, const SetterBase* setter); // nothing for none

// Numbers without their sign; a rate as percents.
std::string colored(const Color& color, float val, int32_t places);
std::string coloredPercent(const Color& color, float val, int32_t places);
std::string coloredString(const Color& color, std::string_view val);
std::string getAttrIcon(AttributeType attrType); // empty without one

constexpr bool checkTypeAsAnd(int32_t mark, int32_t compare) {
    return (mark & compare) == compare;
}

} // namespace SkillDescTool
} // namespace game
