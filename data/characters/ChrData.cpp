/*
 * Reads, writes and syncs one race and resolves what it borrows from others. One method, cells,
 * serves both CSV directions, so the order of its calls is the order of the columns. The model and
 * the sequences are looked up through ids that fall back to the race's own.
 */
#include "data/characters/ChrData.h"

#include "data/characters/looks/ChrModelTable.h"
#include "data/csv/CSVCells.h"
#include "data/framework/Data.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {
constexpr int32_t bonusAbilityCount = 3;
}

bool ChrData::cells(CSVCells& c) {
    c(id);
    if (id == RaceType::None) return false;
    bool isHero = hero();
    c(isHero);
    // The cell says just whether the race is a hero; the number comes from the shared seed, so the
    // third hero read gets 3. Writing must leave heroIdx and the seed alone.
    if (c.reading()) heroIdx = isHero ? ++heroIdxSeed : 0;
    c(classType);
    c(seqId);
    c(skillId);
    c(modelId);
    c(tags);
    c(raceGroupType);
    c(sight);
    c(helpRange);
    c(isPushable);
    c(moveSpeed2);
    c(attackSpeed);
    c(globalSkillDelay);
    c(attrType);
    c.multi(bonusAbilities, bonusAbilityCount);
    c(fixedMaxHp);
    c(mainSkill);
    return true;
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
    // The text "None" means no sequences at all, while an unset seqId means the race's own.
    // Without this test the text would be returned as if it named a race.
    if (seqId == "None") return RaceType::None;
    return seqId == RaceType::None ? id : seqId;
}

const ChrModelData& ChrData::model() const {
    const ChrModelData* const found = model_.Get(GetModelId(), Data::GetTable<ChrModelTable>());
    return found ? *found : ChrModelData::None;
}

void ChrData::GetBaseModelPaths(ResourcePath& animationpath, ResourcePath& meshpath) const {
    const ChrModelData& m = model();
    // Without animationres the body asset also serves as the source of animations, and the mesh
    // path stays empty.
    animationpath = m.animationres ? m.animationres : m.defaultbody;
    meshpath = m.animationres ? m.defaultbody : ResourcePath();
    // When both fields name the same asset, it is given once, as the animation path.
    if (meshpath == animationpath) meshpath = {};
}

} // namespace game
