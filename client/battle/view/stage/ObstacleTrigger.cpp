#include "client/battle/view/stage/ObstacleTrigger.h"

#include "client/battle/view/Combatant.h"
#include "client/battle/view/WorldProxy.h"
#include "client/battle/view/stage/CameraObstacle.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "engine/scene/Collider.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(ObstacleTrigger, Component, transparentShader, alpha, optional(targetObject))

bool ObstacleTrigger::isInside(const Vector3& heroPos) const {
    const BoxCollider* const box = object()->get<BoxCollider>();
    if (!box) return false;
    const Vector3 forward = object()->forward(), at = object()->position();
    const Vector3 way = forward * (box->size.z / 2);
    const Vector3 back(at.x - way.x, -way.y, at.z - way.z), hero(heroPos.x, 0, heroPos.z);
    const float depth = Vector3::Dot(forward, hero - back);
    return depth > 0 && depth < box->size.z && Vector3::Distance(hero, back) < box->size.x / 2;
}

void ObstacleTrigger::onFrame() {
    using enum TriggerStatus;
    const WorldProxy* const world = WorldProxy::instance();
    const Combatant* const hero = world ? world->hero() : nullptr;
    if (!hero) return;
    if (isInside(hero->centerPos())) {
        status_ = status_ == None || status_ == GoOut ? GoInside : Inside;
    } else if (status_ != None) {
        status_ = status_ == GoOut ? None : GoOut;
    }
    if (status_ != GoInside && status_ != GoOut) return;
    Logger::Debug(format(status_ == GoInside ? "enter:{0}" : "exit: {0}", hero->object()->name));
    setNeedAlpha(status_ == GoInside);
}

void ObstacleTrigger::setNeedAlpha(bool need) const {
    if (!targetObject) return;
    CameraObstacle& look = targetObject->need<CameraObstacle>();
    look.transparentShader = transparentShader;
    look.alpha = alpha;
    look.setAlpha(need);
}

} // namespace game
