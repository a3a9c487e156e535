/*
 * Carries out players' orders on their units. UnitCmd::apply() finds the unit and hands it to the
 * command's applyTo(), which passes the stored fields on to the Monster. Each doSync() handles the
 * fields of its own command, after the shared ones from Cmd::sync(), and one order of calls serves
 * both writing and reading, so a change of order changes the format.
 */
#include "battle/commands/PlayerCmds.h"

#include "battle/actions/MoveToTargetAction.h"
#include "battle/actions/OperateAction.h"
#include "battle/monsters/Monster.h"
#include "battle/world/BattleWorld.h"
#include "sync/ISynchronizer.h"

namespace game {

void UnitCmd::apply(int64_t, BattleWorld& world) {
    // The unit may be gone by the time the order is due; the order is then dropped without a
    // message.
    if (Monster* const monster = world.findMonster(monsterUid)) applyTo(*monster);
}

// --- MoveToTargetCmd ---

void MoveToTargetCmd::applyTo(Monster& monster) {
    monster.unselectSkill();
    // The command keeps owning the path and only lends it here; the pointer is null for an order
    // without one.
    monster.selectMoveToTarget(target, dist, path.get());
}

std::string MoveToTargetCmd::ToString() const {
    return format("(at {0}) move {1} {2} {3} {4}", remainTick, monsterUid, target.ToString(), dist,
                  path ? path->paths.size() : 0);
}

void MoveToTargetCmd::doSync(ISynchronizer& s) {
    s.sync("target", target);
    s.sync("dist", dist);
    s.sync("path", path);
}

// --- UsePotionCmd ---

std::string UsePotionCmd::ToString() const {
    return format("(at {0}) setauto {1} {2}", remainTick, monsterUid, static_cast<int32_t>(type()));
}

// The potion's type travels although applyTo() ignores it.
void UsePotionCmd::doSync(ISynchronizer& s) {
    s.syncenum("potionType", potionType);
}

// --- ResetPosCmd ---

void ResetPosCmd::applyTo(Monster& monster) {
    monster.stopMove(pos);
}

std::string ResetPosCmd::ToString() const {
    return format("(at {0}) ResetPosCmd {1} {2}", remainTick, monsterUid, pos);
}

void ResetPosCmd::doSync(ISynchronizer& s) {
    s.sync("pos", pos);
}

// --- OperateCmd ---

void OperateCmd::applyTo(Monster& monster) {
    monster.operate(operateType, targetId, duration, questId, taskIdx);
}

std::string OperateCmd::ToString() const {
    return format("(at {0}) Harvest {1} {2}", remainTick, monsterUid, targetId);
}

void OperateCmd::doSync(ISynchronizer& s) {
    s.syncenum("operateType", operateType);
    s.sync("targetId", targetId);
    s.sync("duration", duration);
    s.sync("questId", questId);
    s.sync("taskIdx", taskIdx);
}

// --- WarpToTargetCmd ---

void WarpToTargetCmd::applyTo(Monster& monster) {
    // By the rules of WarpAction, 1000 metres per second for 0.1 seconds covers 100 metres; a
    // farther target is reached by the jump at the end.
    constexpr float duration = 0.1f, speed = 1000;
    monster.unselectSkill();
    monster.warpTo(MonsterWarpType::Teleport, target, target.y, duration, speed);
}

std::string WarpToTargetCmd::ToString() const {
    return format("(at {0}) move {1} {2}", remainTick, monsterUid, target);
}

void WarpToTargetCmd::doSync(ISynchronizer& s) {
    s.sync("target", target);
}

} // namespace game
