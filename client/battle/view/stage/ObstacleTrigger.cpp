/*
 * Follows the hero frame by frame and makes the target object transparent while he is in the zone
 * of the box. UpdateBoxCollider turns the answer of isInside into a status, and the steps in and
 * out call setNeedAlpha. That passes this trigger's shader and alpha to the target's
 * CameraObstacle, which swaps the materials.
 */
#include "client/battle/view/stage/ObstacleTrigger.h"

#include <cmath>

#include "client/battle/view/Combatant.h"
#include "client/battle/view/WorldProxy.h"
#include "client/battle/view/stage/CameraObstacle.h"
#include "core/log/Logger.h"
#include "core/math/MathHelper.h"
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
    // Take a level box at the origin that looks along z, 4 wide and 6 deep: its back is at z -3. A
    // hero at x 1, z -2 has depth 1 and distance 1.41, below 2, so he is inside. At z -1 the
    // distance is 2.24 and he is outside.
    const float depth = Vector3::Dot(forward, hero - back);
    return depth > 0 && depth < box->size.z && Vector3::Distance(hero, back) < box->size.x / 2;
}

void ObstacleTrigger::UpdateBoxCollider() {
    using enum TriggerStatus;
    const WorldProxy* const world = WorldProxy::instance();
    const Combatant* const hero = world ? world->getHero() : nullptr;
    if (!hero) return;
    if (isInside(hero->centerPos())) {
        // GoInside and GoOut last one call each, so the swap is not repeated every frame. A hero
        // who walks through gives GoInside, Inside, GoOut, None.
        status_ = status_ == None ? GoInside : Inside;
    } else if (status_ != None) {
        status_ = status_ == GoOut ? None : GoOut;
    }
    if (status_ == GoInside) OnCustomTriggerEnter(*hero);
    if (status_ == GoOut) OnCustomTriggerExit(*hero);
}
void ObstacleTrigger::OnCustomTriggerEnter(const Combatant& hero) const {
    Logger::Debug(format("enter:{0}", hero.object()->name));
    setNeedAlpha(true);
}
void ObstacleTrigger::OnCustomTriggerExit(const Combatant& hero) const {
    Logger::Debug(format("exit: {0}", hero.object()->name));
    setNeedAlpha(false);
}

void ObstacleTrigger::setNeedAlpha(bool need) const {
    if (!targetObject) return;
    CameraObstacle& look = targetObject->need<CameraObstacle>();
    // Both are set before setAlpha, which builds its clear copies from them at its first call.
    look.transparentShader = transparentShader;
    look.alpha = alpha;
    look.setAlpha(need);
}

double ObstacleTrigger::FindDistanceToSegment(Vector2 point, Vector2 p1, Vector2 p2, Vector2& closest) {
    const Vector2 way = p2 - p1;
    const float length = way.sqrMagnitude();
    // Clamping keeps the place between the ends, and two equal points give 0 instead of a division
    // by zero. For p1 (0, 0), p2 (4, 0) and point (1, 3), part is 4 / 16, closest is (1, 0) and
    // the distance 3.
    const float part = length > 0 ? MathHelper::Clamp01(Vector2::Dot(point - p1, way) / length) : 0;
    closest = part == 1 ? p2 : p1 + way * part;
    const Vector2 left = point - closest;
    return std::hypot(double{left.x}, double{left.y});
}

} // namespace game
