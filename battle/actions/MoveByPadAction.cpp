/*
 * Walks a unit in the direction last asked for, one step in each update, until that direction is
 * negative or the walk is stopped. start only notes the wish, and OnUpdate takes it over.
 */
#include "battle/actions/MoveByPadAction.h"

#include "battle/monsters/Monster.h"
#include "battle/world/BattleWorld.h"
#include "core/math/PlaneGeometry.h"
#include "sync/ISynchronizer.h"

namespace game {

void MoveByPadAction::start(int8_t dirIdx) {
    dirIdxDesired_ = dirIdx;
    DoStart();
}

void MoveByPadAction::stop() {
    // Set before DoStop, because a listener to the stop event may call start, and its direction
    // must survive.
    dirIdxDesired_ = dirIdxMoving_ = -1;
    DoStop();
}

Vector3 MoveByPadAction::move(float moveDist, const Vector3& pos, const Vector3& dir,
                              const BattleWorld& world) {
    return _collision ? world.walk(pos, dir, moveDist) : pos + dir * moveDist;
}

void MoveByPadAction::moveStop(Monster& monster) {
    const BattleWorld& world = monster.world;
    // The position is corrected first, so that listeners get the final one.
    if (!world.isMovable(monster.getPos())) monster.setPos(world.getSlidedStop(monster.getPos()));
    monster.events().fireMonsterStop(monster, monster.getPos());
}

bool MoveByPadAction::OnUpdate(float deltaTime) {
    dirIdxMoving_ = dirIdxDesired_;
    // A unit that cannot move stays in place, but the action goes on and resumes walking later.
    if (dirIdxMoving_ >= 0 && body_.canMove()) {
        const Vector3 dir = MathHelper::DirIdxToDir(dirIdxMoving_);
        const Vector3 pos = move(body_.getMoveSpeed() * deltaTime, body_.getPos(), dir, body_.world);
        body_.setDir(dir);
        body_.setPos(pos);
    }
    return dirIdxDesired_ >= 0;
}

void MoveByPadAction::OnLeave() {
    dirIdxMoving_ = -1;
    moveStop(body_);
}

void MoveByPadAction::doSync(ISynchronizer& s) {
    s.sync("diridxDesired", dirIdxDesired_);
    s.sync("diridxMoving", dirIdxMoving_);
}

} // namespace game
