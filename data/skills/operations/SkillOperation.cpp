#include "data/skills/operations/SkillOperation.h"

#include "data/csv/CSVLineReader.h"
#include "data/csv/CSVWriter.h"
#include "sync/ISynchronizer.h"

namespace game {

const SkillOperation SkillOperation::Null;

std::shared_ptr<SkillOperation> SkillOperation::read(CSVLineReader& reader) {
    auto oper = std::make_shared<SkillOperation>();
    oper->applyTypeOverride = reader.ParseEnum(MonsterSkillApplyType::All);
    oper->timings = reader.ParseFloatList(';', std::vector<float>());
    oper->cameraShake = reader.ParseCameraShake();
    oper->cameraShakeOnHit = reader.ParseCameraShake();
    oper->damageOp = SkillDamageOpData::read(reader);
    oper->dotOp = SkillDotOpData::read(reader);
    oper->abnormalStateOp = SkillAbnormalStateOpData::read(reader);
    oper->healOp = SkillHealOpData::read(reader);
    oper->selfDamageOp = SkillDamageOpData::read(reader);
    oper->warpOp = SkillWarpOpData::read(reader);
    oper->summonOp = SkillSummonOpData::read(reader);
    oper->specialOp = SkillSpecialOpData::read(reader);
    oper->operBuffUnits = SkillBuffUnit::readPair(reader);
    return oper->empty() ? nullptr : oper;
}

void SkillOperation::write(CSVWriter& writer, const SkillOperation* oper) {
    if (!oper) return writer.AddComma(cellCount);
    writer.ParseEnum(oper->applyTypeOverride);
    writer.ParseFloatList(oper->timings);
    writer.ParseCameraShake(oper->cameraShake);
    writer.ParseCameraShake(oper->cameraShakeOnHit);
    SkillDamageOpData::write(writer, oper->damageOp);
    SkillDotOpData::write(writer, oper->dotOp);
    SkillAbnormalStateOpData::write(writer, oper->abnormalStateOp);
    SkillHealOpData::write(writer, oper->healOp);
    SkillDamageOpData::write(writer, oper->selfDamageOp);
    SkillWarpOpData::write(writer, oper->warpOp);
    SkillSummonOpData::write(writer, oper->summonOp);
    SkillSpecialOpData::write(writer, oper->specialOp);
    SkillBuffUnit::writePair(writer, oper->operBuffUnits);
}

bool SkillOperation::empty() const {
    const auto allAbsent = [](const auto&... parts) { return (parts.absent() && ...); };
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
