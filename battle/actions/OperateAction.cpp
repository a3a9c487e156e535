/*
 * Times a unit's work on an entity and tells listeners when it starts and ends. start() sets the
 * fields and begins the state, OnUpdate() counts the seconds down, and tellEnd() reports the end
 * with the type and target that start() stored.
 */
#include "battle/actions/OperateAction.h"

#include <algorithm>

#include "battle/actions/WarpAction.h"
#include "battle/monsters/Monster.h"
#include "battle/states/MonsterState.h"
#include "battle/world/BattleWorld.h"
#include "core/math/MathHelper.h"
#include "sync/ISynchronizer.h"

namespace game {

bool OperateAction::isPossible(const Monster& unit) {
    const auto binds = [](const auto& state) { return state->stopAttack() || state->stopSkill(); };
    return !unit.IsDead() && !unit.warpAction->IsActive() && std::ranges::none_of(unit.getAllState(), binds);
}

void OperateAction::start(OperateType operateType, uint64_t entityId, float duration, int32_t questId,
                          int32_t taskIdx) {
    Entity* const target = body_.world.findEntity(entityId);
    targetEntityId_ = entityId;
    operateType_ = operateType;
    duration_ = remainSec_ = duration;
    // Without a target the unit keeps its direction, and the start event carries null.
    if (target) body_.setDir(target->getPos() - body_.getPos());
    // Dismounting comes before the state begins, because OnUpdate() ends the work of a unit that
    // rides.
    if (body_.isRiding()) body_.rideOn({});
    DoStart();
    body_.events().fireOperateStarted(operateType, body_, target, duration, questId, taskIdx);
    body_.stopMove(body_.getPos());
}

float OperateAction::GetCompletionRate() const {
    // With 2 of 5 seconds left this gives (5 - 2) / 5 = 0.6. A duration of 0 counts as complete
    // and avoids the division.
    return duration_ > 0 ? MathHelper::Clamp01((duration_ - remainSec_) / duration_) : 1;
}

bool OperateAction::OnUpdate(float deltaTime) {
    // Leaving here keeps remainSec_ above 0, which is how OnLeave() tells an interruption from
    // finished work.
    if (body_.isMovingDesired() || body_.isMovingToTarget() || body_.isRiding()) return false;
    remainSec_ -= deltaTime;
    return remainSec_ > 0;
}

void OperateAction::stop() {
    // Read before DoStop(), which may change it. Work that has not begun yet gets its end event
    // from here, always as unfinished.
    const bool wasToBegin = isToBegin();
    DoStop();
    if (wasToBegin) tellEnd(false);
}
void OperateAction::OnLeave() {
    tellEnd(remainSec_ <= 0);
}
void OperateAction::tellEnd(bool finished) {
    body_.events().fireOperateEnded(operateType_, body_, body_.world.findEntity(targetEntityId_), finished);
}

void OperateAction::doSync(ISynchronizer& s) {
    s.sync("targetEntityId", targetEntityId_);
    s.sync("npcId", npcId_);
    s.sync("remainSec", remainSec_);
    s.sync("duration", duration_);
}

} // namespace game
