/*
 * Looks up names and descriptions in the local strings, with one table for each kind and the text
 * form of the value as key.
 */
#include "client/widgets/MonsterDescTool.h"

#include "client/assets/text/LocalStringMgr.h"
#include "core/generic/EnumUtil.h"
#include "core/values/RaceType.h"
#include "data/abilities/BaseAbilityClassType.h"

namespace game {

std::string MonsterDescTool::BuildName(const RaceType& raceType) {
    // None gets its empty name without a lookup; BuildDesc makes no such exception.
    if (raceType == RaceType::None) return "";
    return LocalStringMgr::getString("characternames", raceType.ToString());
}

std::string MonsterDescTool::BuildDesc(const RaceType& raceType) {
    return LocalStringMgr::getString("characterdescs", raceType.ToString());
}

std::string MonsterDescTool::BuildClassName(BaseAbilityClassType classType) {
    return LocalStringMgr::getString("classtypenames", toText(classType));
}

std::string MonsterDescTool::BuildRaceGroupName(std::string_view raceGroupType) {
    return LocalStringMgr::getString("racegroupnames", raceGroupType);
}

} // namespace game
