/*
 * Keeps a ring at ground height below its target and sets its turning speed by whether the target
 * moves. When the combatant disappears, the ring returns itself to the pool.
 */
#include "client/battle/view/indicators/TargetCircleEffect.h"

#include "client/battle/presentation/effects/StayOnGround.h"
#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(TargetCircleEffect, Component, optional(rotate), showAlways)

void TargetCircleEffect::refreshPosRot() {
    if (!target) return;
    const Vector3 at = target->position(), place(at.x, StayOnGround::groundHeight, at.z);
    object()->setPosition(place);
    if (!rotate) return;
    // Compares squares, so a move counts from about 0.45 units. lastPos_ changes only then, so
    // slow steps add up until they count.
    if ((place - lastPos_).sqrMagnitude() > 0.2f) {
        notMoved_ = 0;
        lastPos_ = place;
        rotate->setDuration(2);
    } else {
        notMoved_ += FrameLoop::deltaTime();
    }
    // The short delay keeps the ring from slowing down between two steps.
    if (notMoved_ > 0.3f) rotate->setDuration(8);
}

void TargetCircleEffect::OnDisapear(Combatant&) {
    Pooled lent(object());
    BattleResourcePool::poolResource(lent);
}

void TargetCircleEffect::OnShow(bool show) {
    if (showAlways) return;
    object()->setActive(show);
    if (show) refreshPosRot();
}

} // namespace game
