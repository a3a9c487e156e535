/*
 * Builds the description of a unit: doGenerateMonster looks up the race and fills in a
 * MonsterInfo, and the functions below it choose id, race, level and skills and add a team, names
 * or equipment to the result. A race without data gives null, which every step hands on, so code
 * that writes to a result must test it first. No state is kept between calls; race and skill data
 * are only read.
 */
#include "battle/monsters/MonsterGenerator.h"

#include <algorithm>

#include "core/log/Logger.h"
#include "data/characters/ChrData.h"
#include "data/field/points/NpcPointData.h"
#include "data/field/spawns/ISpawnInfoData.h"
#include "data/framework/Data.h"
#include "data/skills/SkillTable.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/pets/PetSchemaBase.h"
#include "records/team/pets/VehicleSchema.h"
#include "records/units/MonsterInfo.h"

namespace game::MonsterGenerator {

namespace {

constexpr auto NoClass = BaseAbilityClassType::None;

// Stand in where no race is taken from the caller: for warp points, whose own race is not looked
// at, and for gates.
const RaceType warpPoint("WarpPoint");
const RaceType gate("ED_N030");

// Changes the object that info points to, not a copy, and lets null through, so a call of
// doGenerateMonster can be wrapped directly.
Info ofTeam(uint64_t teamId, Info info) {
    if (info) info->teamId = teamId;
    return info;
}

// Tests for null itself, as it writes two fields before ofTeam makes its own test.
Info companion(uint64_t teamId, const Text& teamName, Info info) {
    if (!info) return nullptr;
    info->teamName = teamName;
    info->monsterType = MonsterType::Pet; // vehicles too
    return ofTeam(teamId, std::move(info));
}

} // namespace

Info doGenerateMonster(uint64_t uid, const RaceType& raceType, int32_t level, bool withSkill,
                       BaseAbilityClassType clsType) {
    const ChrData* const race = Data::GetChrData(raceType);
    if (!race) {
        Logger::Error(format("ChrData doesn't exist {0}", raceType));
        return nullptr;
    }
    auto info = std::make_shared<MonsterInfo>();
    info->Id = uid;
    info->raceType = raceType;
    info->raceGroup = race->raceGroupType;
    // A level of 0 or -3 becomes 1, a level of 7 stays.
    info->level = std::max(level, 1);
    info->classType = clsType;
    // Null when no skills were asked for or when there is no skill table. Either way the unit is
    // still returned, only without skills.
    const SkillTable* const skills = withSkill ? Data::SkillTable() : nullptr;
    if (!skills) return info;
    for (const SkillData* const skill : skills->GetSkills(race->GetSkillId())) {
        info->skillInfos.edit().push_back(MonsterSkillInfo{skill->skillType, 1});
    }
    return info;
}

Info doGenerateMonster(Uid::EntityIdFlag flag, const RaceType& raceType, int32_t level, bool withSkill,
                       BaseAbilityClassType clsType) {
    return doGenerateMonster(Uid::genMon(flag), raceType, level, withSkill, clsType);
}

// With levelOverride 0 and a spawn level of 12 the unit gets level 12, with levelOverride 5 it
// gets 5. If both are below 1, doGenerateMonster raises the level to 1.
Info generateSpawn(uint64_t teamId, uint64_t monsterUid, const ISpawnInfoData& spawn, int32_t levelOverride) {
    const uint64_t uid = monsterUid != 0 ? monsterUid : Uid::genMon(Uid::AI);
    const int32_t level = levelOverride >= 1 ? levelOverride : spawn.level;
    const Info info = doGenerateMonster(uid, spawn.race, level, spawn.withSkill, spawn.clsType);
    if (info) info->spawnInfoId = spawn.GetSpawnInfoId();
    return ofTeam(teamId, info);
}

Info generateNpc(const NpcPointData& npcPoint) {
    const NpcType type = npcPoint.npcType;
    // Shops are sorted out before the switch, so they need no case there. Their ids get the Shop
    // flag in place of AI.
    if (NpcPointDataUtil::IsShop(type)) return doGenerateMonster(Uid::Shop, npcPoint.race, 1, false, NoClass);
    switch (type) {
        case NpcType::Operate:
            // An Operate point may have no race. It ends here, before the race is looked up and an
            // error could be logged; with a race it is treated like a Normal one.
            if (npcPoint.race == RaceType::None) return nullptr;
            [[fallthrough]];
        case NpcType::Normal:
            return doGenerateMonster(Uid::AI, npcPoint.race, 1, false, NoClass);
        case NpcType::WarpPointIn:
            return doGenerateMonster(Uid::AI, warpPoint, 1, false, NoClass);
        case NpcType::MobaTurretPoint:
            return doGenerateMonster(Uid::AI, npcPoint.race, npcPoint.level, true, NoClass);
        default:
            return nullptr;
    }
}

Info generateAI(uint64_t teamId, const RaceType& monsterRaceType, int32_t level, bool withSkill) {
    return ofTeam(teamId, doGenerateMonster(Uid::AI, monsterRaceType, level, withSkill, NoClass));
}

Info generateSummon(uint64_t teamId, const RaceType& monsterRaceType, int32_t level, bool withSkill) {
    return generateAI(teamId, monsterRaceType, level, withSkill);
}

// Differs from generateAI only in the id flag. That matters later, since MonsterInfo::isAI decides
// by the id alone.
Info generatePC(uint64_t teamId, const RaceType& monsterRaceType, int32_t level, bool withSkill) {
    return ofTeam(teamId, doGenerateMonster(Uid::PC, monsterRaceType, level, withSkill, NoClass));
}

Info generateAIForChrSelect(uint64_t teamId, const RaceType& monsterRaceType, int32_t level,
                            std::span<const ItemType> equips, std::span<const uint8_t> strengthens) {
    const Info info = generateAI(teamId, monsterRaceType, level, false);
    if (!info) return nullptr;
    // With three equips and two strengthens, the third piece keeps the value that createTmp gave
    // it. Surplus strengthens are ignored.
    for (std::size_t i = 0; i < equips.size(); ++i) {
        const auto item = ItemSchema::createTmp(static_cast<int32_t>(equips[i]));
        if (i < strengthens.size()) item->strengthen = strengthens[i];
        info->items->push_back(item);
    }
    return info;
}

Info generatePet(uint64_t teamId, const Text& teamName, const PetSchemaBase* petInfo) {
    if (!petInfo) {
        Logger::Error("petInfo is null");
        return nullptr;
    }
    Info info = doGenerateMonster(petInfo->Id, RaceType(petInfo->type), petInfo->GetLevel(), true, NoClass);
    // Must come before companion, which takes over the pointer.
    if (info) info->petName = petInfo->customName;
    return companion(teamId, teamName, std::move(info));
}

Info generateVehicle(uint64_t teamId, const Text& teamName, const VehicleSchema* vehicleInfo) {
    if (!vehicleInfo) {
        Logger::Error("vehicleInfo is null");
        return nullptr;
    }
    return companion(teamId, teamName,
                     doGenerateMonster(vehicleInfo->Id, RaceType(vehicleInfo->type), vehicleInfo->GetLevel(),
                                       true, NoClass));
}

// No team id is set: teamId stays as MonsterInfo starts it, and the team name is a fixed one.
Info generateGate(int32_t level) {
    const Info info = doGenerateMonster(Uid::AI, gate, level, false, NoClass);
    if (!info) return nullptr;
    info->teamName = "GATE";
    info->monsterType = MonsterType::Gate;
    return info;
}

} // namespace game::MonsterGenerator
