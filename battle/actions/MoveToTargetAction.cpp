/*
 * Walks a unit towards a target, along a path, until it is within the wanted distance. start
 * stores the goal, OnUpdate checks the distance before each step, and OnLeave clears the path and
 * reports the end.
 */
#include "battle/actions/MoveToTargetAction.h"

#include <algorithm>

#include "battle/actions/MoveByPadAction.h"
#include "battle/monsters/Monster.h"
#include "battle/world/BattleWorld.h"
#include "core/math/PlaneGeometry.h"
#include "sync/ISynchronizer.h"

namespace game {

void MoveToTargetAction::start(float dist, const SkillTarget& target, const NavPath* path) {
    target_ = target;
    // A negative distance counts as 0.
    moveToDist_ = std::max(dist, 0.0f);
    path_.SetFrom(path);
    pathIdx_ = 0;
    DoStart();
    body_.events().fireMonsterMoveStarted(body_);
}

void MoveToTargetAction::stop() {
    // Cleared first, so that OnLeave finds no Npc and reports no arrival for a walk that was
    // broken off.
    target_ = SkillTarget::None;
    DoStop();
}

// Measured straight to the target, not along the path.
float MoveToTargetAction::getRemainDist() const {
    return MathHelper::CalcDist2D(body_.getPos(), target_.getPos(body_.world));
}

bool MoveToTargetAction::OnUpdate(float deltaTime) {
    float remainDist = 0;
    if (target_.IsNone() || body_.isTargetInDist(body_.getPos(), target_, moveToDist_, remainDist)) {
        return false;
    }
    return body_.advanceMove(remainDist, deltaTime, path_, pathIdx_);
}

void MoveToTargetAction::OnLeave() {
    if (path_.isNull()) return;
    // Cleared before the events, because a listener may start a new walk whose path must not be
    // lost.
    path_.clear();
    pathIdx_ = 0;
    const SkillTarget reached = target_; // those who hear of the stop may start another walk
    MoveByPadAction::moveStop(body_);
    if (reached.type == SkillTarget::Type::Npc) body_.events().fireArrivedToNpc(body_, reached.npcId.get());
}

void MoveToTargetAction::doSync(ISynchronizer& s) {
    s.sync("target", target_);
    s.sync("path", path_);
    s.sync("pathIdx", pathIdx_);
    pathIdx_ = std::max(pathIdx_, 0); // whatever the server says: it finds way points
    s.sync("moveToDist", moveToDist_);
}

} // namespace game
