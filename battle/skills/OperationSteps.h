#pragma once

#include <cstdint>
#include <memory>

namespace game {

class Amount;
class Monster;
class OperationResult;
class Skill;
class SkillAbnormalStateOpData;
class SkillDamageOpData;
class SkillDotOpData;
class SkillOperation;
class SkillSpecialOpData;
class SkillSummonOpData;
class SkillTarget;
class SkillWarpOpData;
class WarpInfo;
struct OperationExecution;
struct Vector3;

// Works out what an operation does to one target, one kind of effect after the other. Nothing is applied yet,
// except that summoned units come at once.
//
// Chances are drawn from MersenneTwister::instance, in the order of the steps.
class OperationSteps {
public:
    OperationSteps(Skill& skill, OperationExecution& execution, OperationResult& result);

    // Executes all that the operation has. A target that evades gets no state and no damage over time.
    void run();

    void procSpecialOp(const SkillSpecialOpData& specialOp);
    void procSelfDamageOp(const SkillDamageOpData& damageOp);
    void procHealOp(const Amount& amount);
    bool procDamageOp(const SkillDamageOpData& damageOp); // false for a miss
    void procDotOp(const SkillDotOpData& dotOp);
    void procAbnormalState(const SkillAbnormalStateOpData& stateOp);

    // How the mover moves, seen from a point: what it is pushed from, pulled or dashes to. Null when it
    // stays.
    static std::shared_ptr<WarpInfo> procWarpOp(const Skill& skill, int32_t& randomIdx, const Monster& mover,
                                                const Vector3& point, const SkillWarpOpData& warpOp);
    // Describes the new units around the target and hands them to the host.
    static void procSummonOp(Skill& skill, Monster& summoner, const SkillTarget& target,
                             const SkillOperation& operation, const SkillSummonOpData& summonOp);

    // Counts a draw. There is none for a chance of 0.
    static bool checkChance(float successChance, int32_t& randomIdx);

private:
    bool evades(bool rolled) const;
    float reflectedDamage(float damage, bool physical) const;

    Skill& skill_;
    OperationExecution& execution_;
    OperationResult& result_;
    Monster& caster_;
    Monster& target_;
};

} // namespace game
