#pragma once

#include <memory>

#include "core/effects/CameraShake.h"
#include "core/effects/EffectPath.h"
#include "data/skills/MonsterSkillApplyType.h"
#include "data/skills/operations/SkillAbnormalStateOpData.h"
#include "data/skills/operations/SkillDamageOpData.h"
#include "data/skills/operations/SkillDotOpData.h"
#include "data/skills/operations/SkillHealOpData.h"
#include "data/skills/operations/SkillSpecialOpData.h"
#include "data/skills/operations/SkillSummonOpData.h"
#include "data/skills/operations/SkillWarpOpData.h"
#include "data/states/IMutableBuffDebuff.h"

namespace game {

// What a skill does to its targets, or to the caster, at given times. A part that is present is never empty.
class SkillOperation : public IMutableBuffDebuff {
public:
    EffectPath effPath; // no cell has it: the skill sets it
    // Enemy and Friend leave out the other ones of the skill's targets.
    MonsterSkillApplyType applyTypeOverride = MonsterSkillApplyType::All;
    List<float> timings; // seconds from the start of the skill
    Maybe<CameraShake> cameraShake;
    Maybe<CameraShake> cameraShakeOnHit;
    Maybe<SkillDamageOpData> damageOp;
    Maybe<SkillDotOpData> dotOp;
    Maybe<SkillAbnormalStateOpData> abnormalStateOp;
    Maybe<SkillHealOpData> healOp;
    Maybe<SkillDamageOpData> selfDamageOp; // what it costs the caster. Only operSelf has it
    Maybe<SkillWarpOpData> warpOp;
    Maybe<SkillSummonOpData> summonOp;
    Maybe<SkillSpecialOpData> specialOp;
    List<SkillBuffUnit> operBuffUnits;

    static const SkillOperation Null; // does nothing

    // 59 cells. No operation when it is empty.
    bool cells(CSVCells& c);

    // Whether it has no timing, shake or part. Buff units alone don't make an operation.
    bool empty() const;
    const List<SkillBuffUnit>& units() const override { return operBuffUnits; }

    std::shared_ptr<SkillOperation> Clone() const { return std::make_shared<SkillOperation>(*this); }

    void sync(ISynchronizer& s);
};

} // namespace game
