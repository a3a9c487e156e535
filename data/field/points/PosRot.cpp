/*
 * Turns a yaw into a direction by rotating the forward vector, and syncs place and yaw.
 */
#include "data/field/points/PosRot.h"

#include "core/math/PlaneGeometry.h"
#include "sync/ISynchronizer.h"

namespace game {

Vector3 PosRot::forward() const {
    return MathHelper::RotateVector(Vector3::forward, rot);
}

void PosRot::sync(ISynchronizer& s) {
    s.sync("pos", pos);
    s.sync("rot", rot);
}

} // namespace game
