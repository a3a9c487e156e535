#pragma once

#include <memory>

#include "core/generic/Enum.h"
#include "sync/ISyncObject.h"

namespace game {

class AbnormalStateInfo;
class DamageInfo;
class Dot;
class SpecialEffectInfo;
class WarpInfo;

// What one operation of a skill did to one target. What it did not do is null or 0.
class OperationResult : public ISyncObjectNullable {
public:
    std::shared_ptr<SpecialEffectInfo> specialEffect;
    std::shared_ptr<DamageInfo> dmgInfo;
    std::shared_ptr<Dot> dot;
    std::shared_ptr<DamageInfo> selfDmg; // to the caster
    std::shared_ptr<AbnormalStateInfo> abnormalState;
    std::shared_ptr<AbnormalStateInfo> abnormalState2;
    std::shared_ptr<WarpInfo> warpInfo;
    float healAmount = 0;
    float bloodSuckingHealAmount = 0; // of the caster, from the damage. Does not travel
    float reflectDmg = 0;             // to the caster. Does not travel

    void sync(ISynchronizer& s) override;
};

// The steps of an operation on one target, joined by |.
GAME_ENUM(OperationExecuteFlag, None, CalcOper, ProcOper, Effect = 4, All = 7)

// Whether they share a step.
constexpr bool operator&(OperationExecuteFlag a, OperationExecuteFlag b) {
    return (static_cast<int32_t>(a) & static_cast<int32_t>(b)) != 0;
}

} // namespace game
