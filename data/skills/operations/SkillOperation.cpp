/*
 * Joins the parts of an operation into one run of cells and one synchronized object. Each part
 * reads its own cells and reports whether it is there, and empty then judges the whole from the
 * timings and the parts.
 */
#include "data/skills/operations/SkillOperation.h"

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

const SkillOperation SkillOperation::Null;

bool SkillOperation::cells(CSVCells& c) {
    c(applyTypeOverride, MonsterSkillApplyType::All);
    c(timings, std::vector<float>());
    c(cameraShake);
    c(cameraShakeOnHit);
    c(damageOp);
    c(dotOp);
    c(abnormalStateOp);
    c(healOp);
    c(selfDamageOp);
    c(warpOp);
    c(summonOp);
    c(specialOp);
    // The eight parts above take 45 cells, this pair 4, the override and the timings one each,
    // which leaves 4 for each camera shake: 59 in all.
    SkillBuffUnit::pair(c, operBuffUnits);
    return !empty();
}

bool SkillOperation::empty() const {
    const auto allAbsent = [](const auto&... parts) { return (parts.absent() && ...); };
    // One timing is enough for an operation, even if all parts are absent. An override or a path
    // is not.
    return timings.empty() && allAbsent(cameraShake, cameraShakeOnHit, damageOp, dotOp, abnormalStateOp,
                                        healOp, selfDamageOp, warpOp, summonOp, specialOp);
}

void SkillOperation::sync(ISynchronizer& s) {
    s.sync("effPath", effPath);
    s.syncenum("applyTypeOverride", applyTypeOverride);
    s.sync("timings", timings);
    s.sync("cameraShake", cameraShake);
    s.sync("cameraShakeOnHit", cameraShakeOnHit);
    s.sync("damageOp", damageOp);
    s.sync("dotOp", dotOp);
    s.sync("abnormalStateOp", abnormalStateOp);
    s.sync("healOp", healOp);
    s.sync("selfDamageOp", selfDamageOp);
    s.sync("warpOp", warpOp);
    s.sync("summonOp", summonOp);
    s.sync("specialOp", specialOp);
    s.sync("operBuffUnits", operBuffUnits);
}

} // namespace game
