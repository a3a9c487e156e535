/*
 * Turns classes, states, abilities, amounts and shields into text for players. Names are looked up
 * in LocalStringMgr, mostly with the text of the enum value as the key. BuildBufText puts an
 * ability's name and its amount together with nothing in between, so any space has to come from
 * BuildAmount.
 */
#include "client/widgets/texts/MonsterDescTool.h"

#include <cmath>

#include "battle/states/MonsterShield.h"
#include "client/assets/text/LocalStringMgr.h"
#include "client/ui/helpers/GUIHelper.h"
#include "core/generic/EnumUtil.h"
#include "core/values/RaceType.h"
#include "data/abilities/AbilityDefinition.h"
#include "data/abilities/BaseAbilityClassType.h"
#include "data/states/MonsterStateType.h"
#include "data/states/SkillBuffUnit.h"

namespace game {

std::string MonsterDescTool::BuildName(const RaceType& raceType) {
    if (raceType == RaceType::None) return "";
    return LocalStringMgr::getString("characternames", raceType.ToString());
}

std::string MonsterDescTool::BuildDesc(const RaceType& raceType) {
    // None is looked up here like any other race, while BuildName answers it with an empty text.
    return LocalStringMgr::getString("characterdescs", raceType.ToString());
}

std::string MonsterDescTool::BuildClassName(BaseAbilityClassType classType) {
    return LocalStringMgr::getString("classtypenames", toText(classType));
}

std::string MonsterDescTool::BuildRaceGroupName(std::string_view raceGroupType) {
    return LocalStringMgr::getString("racegroupnames", raceGroupType);
}

std::string MonsterDescTool::BuildStateName(MonsterStateType type) {
    return LocalStringMgr::getString("statetypes", toText(type));
}
Text MonsterDescTool::BuildStateName(MonsterStateType type, bool returnNull) {
    return LocalStringMgr::getString("statetypes", toText(type), returnNull);
}

std::string MonsterDescTool::BuildAbilityTypeName(const RaceType& raceType, MonsterAbilityType type, bool) {
    // The key comes from the ability's definition and not from the enum value, since it may depend
    // on the race.
    return LocalStringMgr::getString("abilitytypes",
                                     AbilityDefinition::GetDefinition(type).GetDisplayKey(raceType));
}

// A rate brings the space before it.
std::string MonsterDescTool::BuildAmount(const Maybe<Amount>& given) {
    if (given.absent()) return "";
    const Amount& amount = given;
    // Judged by the printed text: 12.5 prints unlike 12, so it is not whole. The cast needs a
    // number within the range of int32_t.
    const auto isWhole = [](float number) { return toText(number) == toText(static_cast<int32_t>(number)); };
    if (amount.type != Amount::Type::RATE) {
        return isWhole(amount.val) ? GUIHelper::buildFloat(amount.val, 0, true)
                                   : GUIHelper::buildFloat(amount.val, 2);
    }
    // Rounded to hundredths of a percent first, so that a float slightly beside a whole percent
    // still counts as whole. 0.07 becomes 700, then 7, and reads "7%"; 0.125 becomes 1250, then
    // 12.5, and reads "12.50%".
    const float percent = std::nearbyint(amount.val * 10000) / 100;
    return format(isWhole(percent) ? " {0:F0}%" : " {0:F2}%", percent);
}
std::string MonsterDescTool::BuildBufText(const RaceType& raceType, const SkillBuffUnit& unit) {
    return BuildAbilityTypeName(raceType, unit.abilityType) + BuildAmount(unit.amount);
}
std::string MonsterDescTool::BuildShield(const MonsterShield& shield) {
    return format("{0} {1}", LocalStringMgr::getString("shieldtypes", toText(shield.shieldType)), shield.hp);
}

} // namespace game
