/*
 * Moves a unit by walking or by a warp, and decides when it may walk. selectMoveToTarget and
 * warpTo start the unit's actions, and stopMove ends both walking actions. canMove ties them
 * together, as an active warp or operate action holds back advanceMove.
 */
#include <algorithm>

#include "battle/actions/MoveByPadAction.h"
#include "battle/actions/MoveToTargetAction.h"
#include "battle/actions/OperateAction.h"
#include "battle/actions/SkillAction.h"
#include "battle/actions/WarpAction.h"
#include "battle/monsters/Monster.h"
#include "battle/states/MonsterState.h"
#include "battle/world/BattleWorld.h"
#include "data/characters/ChrData.h"

// How a unit gets from one place to another.
namespace game {

bool Monster::canMove() const {
    return !IsDead() && moveDelay_ <= 0 && chrData().moveSpeed2 > 0 && !operateAction->IsActive() &&
           !warpAction->IsActive() &&
           std::ranges::none_of(getAllState(), [](const auto& state) { return state->stopMove(); });
}

bool Monster::isTargetInDist(const Vector3& basePos, const SkillTarget& target, float maxDist,
                             float& remainDist) const {
    return target.hasMonster() ? isTargetInDist(basePos, target.getMonster(world), maxDist, remainDist)
                               : isTargetPosInDist(basePos, target.pos, maxDist, remainDist);
}

void Monster::selectMoveToTarget(const SkillTarget& target, float moveToDist, const NavPath* path) {
    if (!IsDead()) moveToTargetAction->start(moveToDist, target, path);
}

// True means that the walk is not over. A unit that cannot move just now also gives true, so it
// waits in place and can go on later.
bool Monster::advanceMove(float remainDist, float deltaTime, const NavPath& path, int32_t& pathIdx) {
    if (path.isArrived(pathIdx)) return false;
    if (!canMove() || moveSpd_ <= 0) return true;
    // At speed 5 and 0.1 seconds the step is 0.5, but with 0.2 left to go it is only 0.3. The
    // extra 0.1 carries the unit past the limit, as isTargetPosInDist does not count one exactly
    // on it.
    const float step = std::min(moveSpd_ * deltaTime, remainDist + 0.1f);
    const Vector3 newPos = path.move(step, getPos(), pathIdx, world);
    // Needs the old position, so it has to come before setPos.
    setDir(newPos - getPos());
    setPos(newPos);
    return !path.isArrived(pathIdx);
}

void Monster::stopMove(const Vector3& pos) {
    setPos(pos);
    dirIdxDesired_ = -1;
    moveToTargetAction->stop();
    moveByPadAction->stop();
    events().fireMonsterStop(*this, pos);
}

void Monster::warpTo(MonsterWarpType type, const Vector3& tarPos, float height, float duration, float speed) {
    if (duration > 0) {
        warpAction->start(duration, tarPos, speed);
        skillAction->stop();
        moveByPadAction->stop();
        operateAction->stop();
    }
    setDir(type == MonsterWarpType::Push ? -tarPos : tarPos); // the place as a direction
    Vector3 inWorld = tarPos;
    world.clipPosInWorld(inWorld);
    events().onMonsterWarp(type, *this, inWorld, height, duration, speed);
    // Only a warp without duration puts the unit there at once. The event was raised before, while
    // getPos() still gave the old place.
    if (duration <= 0) setPos(inWorld);
}

} // namespace game
