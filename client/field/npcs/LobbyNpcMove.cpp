/*
 * Walks an NPC from point to point, one step per frame while moving is set. Each frame asks for
 * the target, which also settles an index that has run past an end, then steps towards it and
 * advances the index once it is there. The model turns with each step. startMove sets the path and
 * all the state of a walk, so it has to come first.
 */
#include "client/field/npcs/LobbyNpcMove.h"

#include "client/battle/presentation/effects/StayOnGround.h"
#include "client/battle/view/BattleTime.h"
#include "client/field/npcs/INpcModel.h"
#include "core/math/PlaneGeometry.h"

namespace game {

LobbyNpc* LobbyNpcMove::npc() const {
    return object()->get<LobbyNpc>();
}
void LobbyNpcMove::turnModel(const Vector3& direction) const {
    const LobbyNpc* const view = npc();
    if (view && view->getModel()) view->getModel()->setMoving(direction);
}

void LobbyNpcMove::startMove(const Vector3& basePos, const List<Vector3>& points, float speed,
                             MoveType type) {
    object()->setPosition(StayOnGround::on(basePos));
    basePos_ = basePos;
    points_ = points;
    speed_ = speed;
    moveType_ = type;
    reverse_ = false;
    targetIdx_ = 0;
    isArrived = false;
    moving = true;
}

void LobbyNpcMove::stopMove() {
    moving = false;
    turnModel({});
}

void LobbyNpcMove::onFrame() {
    if (!moving) return turnModel({});
    if (moveToTargetPos(getTargetPos()) && !isArrived) setNextIdx();
}

bool LobbyNpcMove::moveToTargetPos(const Vector3& target) {
    const Vector3 pos = object()->position(), way(target.x - pos.x, 0, target.z - pos.z);
    turnModel(way);
    const float step = speed_ * BattleTime::deltaTime(), length = way.magnitude();
    // The strict comparison also keeps a length of zero away from the division. A step of 0.3 with
    // 1.2 left covers a quarter of the way; a longer step ends on the target.
    object()->setPosition(StayOnGround::on(step < length ? pos + way * (step / length) : target));
    return MathHelper::IsNear2d(object()->position(), target, 0.01f);
}

// --- The next point ---

void LobbyNpcMove::setNextIdx() {
    targetIdx_ += moveType_ == MoveType::PingPong && reverse_ ? -1 : 1;
}

Vector3 LobbyNpcMove::point() const {
    return targetIdx_ < 0 ? basePos_ : basePos_ + points_[static_cast<std::size_t>(targetIdx_)];
}

Vector3 LobbyNpcMove::getTargetPos() {
    if (!moving) return object()->position();
    const auto count = static_cast<int32_t>(points_.size());
    const bool isBehindEnd = targetIdx_ >= count;
    if (moveType_ == MoveType::PingPong) {
        if (isBehindEnd) {
            reverse_ = true;
            // With three points the index runs 0, 1, 2, 3, becomes 1 here, then goes on to 0 and
            // -1, where reverse_ is cleared. With no points this gives -2, hence the lower bound
            // below.
            targetIdx_ = count - 2;
        } else if (targetIdx_ < 0) {
            reverse_ = false;
        }
        targetIdx_ = std::max(targetIdx_, -1);
    } else if (isBehindEnd) {
        if (moveType_ != MoveType::Loop) return arrive();
        targetIdx_ = -1;
    }
    return point();
}

Vector3 LobbyNpcMove::arrive() {
    // Only MoveType::None gets here. The index stays past the end, so a callback set after the
    // arrival is still called.
    isArrived = true;
    if (onArrived && npc()) onArrived(*npc());
    turnModel({});
    return object()->position();
}

} // namespace game
