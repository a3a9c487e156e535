#include "data/characters/ChrData.h"

#include "data/characters/ChrModelTable.h"
#include "data/csv/CSVLineReader.h"
#include "data/csv/CSVWriter.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {
constexpr int32_t bonusAbilityCount = 3;
}

bool ChrData::Set(CSVLineReader& reader) {
    id = reader.ParseRaceType();
    if (id == RaceType::None) return false;
    heroIdx = reader.ParseBool() ? ++heroIdxSeed : 0;
    classType = reader.ParseEnum(BaseAbilityClassType::None);
    seqId = reader.ParseRaceType();
    skillId = reader.ParseRaceType();
    modelId = reader.ParseRaceType();
    tags = reader.ParseStrList();
    raceGroupType = reader.ParseEnum(MonsterRaceGroupType::None);
    sight = reader.ParseFloat();
    helpRange = reader.ParseFloat();
    isPushable = reader.ParseBool();
    moveSpeed2 = reader.ParseFloat();
    attackSpeed = reader.ParseInt();
    globalSkillDelay = reader.ParseFloat();
    attrType = reader.ParseEnum(AttributeType::None);
    bonusAbilities = reader.ParseMultiNotNull(bonusAbilityCount, [&] { return reader.ParseBonusAbility(); });
    fixedMaxHp = reader.ParseInt();
    mainSkill = reader.ParseInt();
    return true;
}

void ChrData::Write(CSVWriter& writer) const {
    writer.ParseRaceType(id);
    writer.ParseBool(hero());
    writer.ParseEnum(classType);
    writer.ParseRaceType(seqId);
    writer.ParseRaceType(skillId);
    writer.ParseRaceType(modelId);
    writer.ParseStrList(tags);
    writer.ParseEnum(raceGroupType);
    writer.ParseFloat(sight);
    writer.ParseFloat(helpRange);
    writer.ParseBool(isPushable);
    writer.ParseFloat(moveSpeed2);
    writer.ParseInt(attackSpeed);
    writer.ParseFloat(globalSkillDelay);
    writer.ParseEnum(attrType);
    writer.ParseMulti(bonusAbilityCount, bonusAbilities,
                      [&](const auto& ability) { writer.ParseBonusAbility(ability); });
    writer.ParseInt(fixedMaxHp);
    writer.ParseInt(mainSkill);
}

void ChrData::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.sync("heroIdx", heroIdx);
    s.syncenum("classType", classType);
    s.sync("seqId", seqId);
    s.sync("skillId", skillId);
    s.sync("modelId", modelId);
    s.sync("tags", tags);
    s.syncenum("raceGroupType", raceGroupType);
    s.sync("sight", sight);
    s.sync("helpRange", helpRange);
    s.sync("isPushable", isPushable);
    s.sync("moveSpeed2", moveSpeed2);
    s.sync("attackSpeed", attackSpeed);
    s.sync("globalSkillDelay", globalSkillDelay);
    s.syncenum("attrType", attrType);
    s.sync("bonusAbilities", bonusAbilities);
    s.sync("fixedMaxHp", fixedMaxHp);
    s.sync("mainSkill", mainSkill);
}

const RaceType& ChrData::GetSeqId() const {
    if (seqId == "None") return RaceType::None;
    return seqId == RaceType::None ? id : seqId;
}

const ChrModelData& ChrData::model() const {
    const ChrModelData* const found = model_.Get(GetModelId(), Data::GetTable<ChrModelTable>());
    return found ? *found : ChrModelData::None;
}

void ChrData::GetBaseModelPaths(ResourcePath& animationpath, ResourcePath& meshpath) const {
    const ChrModelData& m = model();
    animationpath = m.animationres ? m.animationres : m.defaultbody;
    meshpath = m.animationres ? m.defaultbody : ResourcePath();
    if (meshpath == animationpath) meshpath = {};
}

} // namespace game
