#include "battle/monsters/MonsterGenerator.h"

#include <algorithm>

#include "core/ids/Uid.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "data/characters/ChrData.h"
#include "data/framework/Data.h"
#include "data/skills/SkillData.h"
#include "data/skills/SkillTable.h"
#include "records/units/MonsterInfo.h"

namespace game::MonsterGenerator {

namespace {

std::shared_ptr<MonsterInfo> doGenerateMonster(uint64_t uid, const RaceType& raceType, int32_t level,
                                               bool withSkill) {
    const ChrData* const row = Data::GetChrData(raceType);
    if (!row) {
        Logger::Error(format("ChrData doesn't exist {0}", raceType));
        return nullptr;
    }
    auto info = std::make_shared<MonsterInfo>();
    info->Id = uid;
    info->raceType = raceType;
    info->raceGroup = row->raceGroupType;
    info->level = std::max(level, 1);
    const auto* const skills = withSkill ? Data::GetTable<SkillTable>() : nullptr;
    if (!skills) return info;
    for (const SkillData* const skill : skills->GetSkills(row->GetSkillId())) {
        MonsterSkillInfo known;
        known.skillType = skill->skillType;
        known.skillLevel = 1;
        info->skillInfos.edit().push_back(known);
    }
    return info;
}

} // namespace

std::shared_ptr<MonsterInfo> generateSummon(uint64_t teamId, const RaceType& raceType, int32_t level,
                                            bool withSkill) {
    auto info = doGenerateMonster(Uid::genMon(Uid::AI), raceType, level, withSkill);
    if (info) info->teamId = teamId;
    return info;
}

} // namespace game::MonsterGenerator
