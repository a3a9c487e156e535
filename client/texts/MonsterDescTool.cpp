/*
 * Turns values that describe characters and monsters into the texts and pictures that players see.
 * Text lookups name a table and use the value itself as the key, so the functions keep no state
 * and can be called in any order. The name overloads lead into one another: a Monster without a
 * team name is named by its MonsterInfo, and that by its race. Attribute names and portraits first
 * need the ChrData row of the race, and without it they give an empty text, a null texture or an
 * image left as it was.
 */
#include "client/texts/MonsterDescTool.h"

#include "battle/monsters/Monster.h"
#include "client/assets/loading/AssetLoader.h"
#include "client/ui/windows/Window.h"
#include "data/abilities/BaseAbilityClassType.h"
#include "data/characters/ChrData.h"
#include "data/characters/JobType.h"
#include "data/states/MonsterStateType.h"
#include "records/social/FriendType.h"
#include "records/units/MonsterInfo.h"

namespace game {

// --- Names and descriptions ---

std::string MonsterDescTool::BuildName(const RaceType& raceType) {
    // The none race is answered here, so the table is not asked for a key that stands for no
    // character.
    return raceType == RaceType::None ? "" : textOf("characternames", raceType);
}
std::string MonsterDescTool::BuildName(const MonsterInfo& info) {
    return BuildName(info.raceType);
}
std::string MonsterDescTool::BuildName(const Monster& monster) {
    // The team name wins. The info is dereferenced only when that name is empty, so a monster
    // without a team name must have its info by then.
    return monster.teamName().empty() ? BuildName(*monster.getInfo()) : monster.teamName().get();
}
std::string MonsterDescTool::BuildName(std::string_view raceType) {
    const std::size_t point = raceType.find('.');
    // The whole text goes first, so an entry for "boss.Wolf" itself wins over the plain one. Only
    // when it has none is the part behind the first point tried, here "Wolf"; "a.b.Wolf" would be
    // tried as "b.Wolf".
    if (point != std::string_view::npos && !LocalStringMgr::hasString("characternames", raceType)) {
        // The last argument asks for an absent text instead of a substitute, which lets the next
        // line tell that the short key is missing too.
        const Text name = LocalStringMgr::getString("characternames", raceType.substr(point + 1), true);
        if (!name.empty()) return name;
    }
    // Also reached when neither key has a text, so what is shown then comes from the full key and
    // not from its shortened form.
    return textOf("characternames", raceType);
}
std::string MonsterDescTool::BuildNameWithLevel(const MonsterInfo& info) {
    return format("Lv.{0} {1}", info.level, BuildName(info));
}
std::string MonsterDescTool::BuildDesc(const RaceType& raceType) {
    return raceType == RaceType::None ? "" : textOf("characterdescs", raceType);
}

std::string MonsterDescTool::BuildClassName(BaseAbilityClassType classType) {
    return textOf("classtypenames", classType);
}
std::string MonsterDescTool::BuildJobName(JobType job) {
    return textOf("jobnames", job);
}
std::string MonsterDescTool::BuildJobDesc(JobType job) {
    return textOf("jobdescs", job);
}
std::string MonsterDescTool::BuildMasteryName(int32_t type) {
    return textOf("masterynames", type);
}
std::string MonsterDescTool::BuildMasteryDesc(int32_t type) {
    return textOf("masterydescs", type);
}
std::string MonsterDescTool::BuildRaceGroupName(std::string_view raceGroupType) {
    return textOf("racegroupnames", raceGroupType);
}
std::string MonsterDescTool::BuildStateName(MonsterStateType type) {
    return textOf("statetypes", type);
}
Text MonsterDescTool::BuildStateName(MonsterStateType type, bool returnNull) {
    // Goes past textOf because the caller decides through returnNull whether a missing text may
    // come back absent.
    return LocalStringMgr::getString("statetypes", toText(type), returnNull);
}
std::string MonsterDescTool::BuildFriendType(FriendType type) {
    return textOf("friendtypes", type);
}
std::string MonsterDescTool::BuildPrefName(int32_t prefId) {
    return textOf("tendencynames", prefId);
}
std::string MonsterDescTool::BuildShowDownTier(int32_t tier) {
    return textOf("showdowntiers", tier);
}
std::string MonsterDescTool::BuildItemCraftCategory(std::string_view category) {
    return textOf("craftcategories", category);
}

std::string MonsterDescTool::BuildCastleBattleTowerName(int32_t towerIdx) {
    return textOf("castlebattletowernames", towerIdx);
}
std::string MonsterDescTool::BuildCastleBattleTowerName(std::string_view towerId) {
    constexpr std::string_view prefix = "tower_";
    int32_t towerIdx = 0;
    // The length is compared first because substr throws when it starts behind the end. "tower_3"
    // leaves "3" and so tower 3, while "tower_" leaves an empty text for tryParse to judge.
    if (towerId.size() >= prefix.size() && tryParse(towerId.substr(prefix.size()), towerIdx))
        return BuildCastleBattleTowerName(towerIdx);
    // An id that gives no number is shown inside the message, so the wrong entry can be recognised
    // on screen.
    return format("TowerIdMustStartsWith(tower_) {0}", towerId);
}

std::string MonsterDescTool::BuildAttrName(AttributeType attrType) {
    return textOf("attributetype", attrType);
}
std::string MonsterDescTool::BuildMagicAttrName(const MonsterInfo& info) {
    const ChrData* const row = Data::GetChrData(info.raceType);
    return row ? BuildAttrName(row->attrType) : "";
}
std::string MonsterDescTool::GetMagicAttrIconName(int32_t magicAttrType) {
    // The position in this list is the number of the attribute, so the order must stay as it is: 2
    // gives "Icon_Material_Ice".
    static constexpr std::string_view names[] = {"All", "Fire", "Ice", "Lightning", "Poison"};
    // std::ssize is signed, so the comparison with the signed argument needs no conversion. Only 0
    // to 4 get past this line to index the array.
    if (magicAttrType < 0 || magicAttrType >= std::ssize(names)) return "";
    return format("Icon_Material_{0}", names[magicAttrType]);
}
std::string MonsterDescTool::BuildRaceBonus(const MonsterInfo&) {
    return "";
}

// --- Portraits and stars ---

void MonsterDescTool::SetPortraitIcon(Image* icon, const RaceType& raceType) {
    if (const ChrData* const row = Data::GetChrData(raceType)) GUIHelper::setSprite(icon, row->chricon());
}
Texture* MonsterDescTool::GetPortraitSprite(const RaceType& raceType) {
    const ChrData* const row = Data::GetChrData(raceType);
    return row ? AssetLoader::LoadSprite(row->chricon(), true) : nullptr;
}

void MonsterDescTool::SetGrade(int32_t grade, SceneObject* gradeStar) {
    // Grades count from 0 and the children from "1", so grade 2 shows "3" and hides the other
    // four. A grade outside 0 to 4 hides all five. A null parent ends the loop before its first
    // pass, and children that are not found are skipped.
    for (int32_t i = 0; gradeStar && i < 5; ++i)
        if (SceneObject* const star = gradeStar->find(toText(i + 1))) star->setActive(i == grade);
}

} // namespace game
