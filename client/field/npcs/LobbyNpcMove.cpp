#include "client/field/npcs/LobbyNpcMove.h"

#include "client/battle/presentation/character/Character.h"
#include "client/battle/presentation/effects/StayOnGround.h"
#include "client/battle/view/BattleTime.h"
#include "client/field/npcs/LobbyNpc.h"
#include "core/math/PlaneGeometry.h"

namespace game {

void LobbyNpcMove::startMove(const Vector3& basePos, const List<Vector3>& points, float speed) {
    basePos_ = basePos;
    points_.assign(points.begin(), points.end());
    speed_ = speed;
    targetIdx_ = 0;
    moving = true;
    object()->setPosition(StayOnGround::on(basePos));
}

void LobbyNpcMove::stopMove() {
    moving = false;
    walk({});
}

Vector3 LobbyNpcMove::getTargetPos() const {
    return moving && !isArrived() ? basePos_ + points_[targetIdx_] : object()->position();
}

void LobbyNpcMove::onFrame() {
    if (!moving || isArrived()) return walk({});
    const Vector3 target = getTargetPos(), pos = object()->position();
    const Vector3 way(target.x - pos.x, 0, target.z - pos.z);
    const float step = speed_ * BattleTime::deltaTime(), length = way.magnitude();
    if (length > 0) walk(way);
    object()->setPosition(StayOnGround::on(step < length ? pos + way * (step / length) : target));
    if (MathHelper::IsNear2d(object()->position(), target, 0.01f)) ++targetIdx_;
}

void LobbyNpcMove::walk(const Vector3& direction) {
    const LobbyNpc* const npc = object()->get<LobbyNpc>();
    Character* const body = npc ? npc->character() : nullptr;
    if (!body) return;
    const bool walks = direction != Vector3::zero;
    if (walks) body->look(direction);
    body->setMoving(walks);
}

} // namespace game
