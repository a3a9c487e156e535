/*
 * Turns a flying object along the way it has come since its last turn.
 */
#include "client/battle/presentation/projectiles/FlightTurns.h"

#include "engine/objects/SceneObject.h"

namespace game {

void FlightTurns::follow(SceneObject& flying) {
    const Vector3 way = flying.position() - lastDirUpdatePos_;
    // Short steps add up, as the old point stays until it turns.
    if (way.sqrMagnitude() <= 0.1f) return;
    flying.setRotation(Quaternion::LookRotation(way));
    lastDirUpdatePos_ = flying.position();
    hasTurned_ = true;
}

} // namespace game
