/*
 * Compares the elapsed time of a run with the timings in its row and starts what is due. Each
 * timing has a flag that keeps it from starting twice, and the two update methods return whether
 * something is still to come. Due operations go through onOperationTiming, which gathers targets
 * and pivot for executeOperation; projectiles are created and fired through the manager.
 */
#include "battle/monsters/Monster.h"
#include "battle/skills/SkillManager.h"
#include "battle/world/BattleWorld.h"
#include "core/containers/ContainerExtention.h"
#include "core/pools/ListPooled.h"
#include "data/skills/SkillData.h"
#include "data/skills/SkillProjectileFireData.h"
#include "data/skills/operations/SkillOperation.h"

// What a run does at the times that its row lists. An operation can end the run, and nothing more comes then.
namespace game {

bool Skill::updateRunningOperation(const SkillOperation* operation, List<bool>& flags, bool isSelf) {
    if (!operation) return false;
    bool pending = false;
    // The index serves both lists, so flags must not be longer than the operation's timings.
    for (std::size_t i = 0; i < flags.size() && isActivated(); ++i) {
        if (flags[i]) continue;
        // With timings 0.2 and 0.5 and an elapsed time of 0.3, the first starts and the second
        // leaves pending true.
        if (elapsedTime < operation->timings[i]) {
            pending = true;
            continue;
        }
        // Marked before the call, so the timing counts as done even if the operation throws.
        flags.edit()[i] = true;
        onOperationTiming(*operation, isSelf, static_cast<int32_t>(i));
    }
    return pending;
}

void Skill::onOperationTiming(const SkillOperation& operation, bool isSelf, int32_t timingIdx) {
    if (operation.empty()) return;
    PerfCounter& pf = world().pf();
    const auto section = pf.Enter("onOperationTiming");
    const SkillTarget aim = target; // the operation may start another run
    ListPooled<Monster*> targets;
    if (isSelf) {
        targets.Add(&body_);
    } else {
        const auto search = pf.Enter("getSkillTargetMobs");
        getSkillTargetMobs(body_, aim, true, timingIdx, targets.GetList());
    }
    const Vector3 pivot = getRangePivotPos(timingIdx, aim.getPos(world()));
    const auto execution = pf.Enter("executeOperation");
    executeOperation(skillRunId, nullptr, body_, operation, timingIdx, aim, targets.GetList(), pivot);
}

bool Skill::updateRunningProjectile(const SkillProjectileFireData* fireData) {
    if (!fireData) return false;
    const bool createsHere = world().isServer || !fireData->needSync(); // others come from the server
    bool pending = false;
    for (std::size_t i = 0; i < proj_fireds.size() && isActivated(); ++i) {
        const auto timingNum = static_cast<int32_t>(i);
        const bool due = fireData->timings[i] <= elapsedTime;
        // With createAtStart the projectile exists from the first update on and waits for its
        // timing to be fired.
        if (!proj_createds[i] && createsHere && (due || fireData->createAtStart)) {
            const auto projectiles =
                skillMgr().createProjectile(*this, *fireData, target, skillRunId, timingNum);
            world().events.fireProjectilesCreated(body_, *this, *fireData, timingNum, projectiles);
            setProjectileCreated(timingNum);
        }
        if (proj_fireds[i]) continue;
        // A shot that is due but not created stays pending. Where createsHere is false, it waits
        // until setProjectileCreated has marked it.
        if (due && proj_createds[i]) {
            proj_fireds.edit()[i] = true;
            skillMgr().fireProjectile(*this, *fireData, target, skillRunId, timingNum);
        } else {
            pending = true;
        }
    }
    return pending;
}

void Skill::setProjectileCreated(int32_t timingNum) {
    if (timingNum < 0 || timingNum >= static_cast<int32_t>(proj_createds.size())) return;
    proj_createds.edit()[timingNum] = true;
}

// Any number other than 0 and 1 means operSelf. The reference lets the caller mark timings in the
// skill itself.
List<bool>& Skill::getOperTimings(int32_t operNum) {
    return operNum == 0 ? oper0_timings : operNum == 1 ? oper1_timings : operSelf_timings;
}

} // namespace game
