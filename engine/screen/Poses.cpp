/*
 * Builds the matrices of objects from their position, rotation and scale, and joins them up
 * through the parents.
 */
#include "engine/screen/Poses.h"

#include "engine/objects/SceneObject.h"

namespace game {

Matrix4 Poses::local(const SceneObject& object) {
    const Vector3 from = object.localPosition();
    const auto& [sx, sy, sz] = object.localScale();
    const auto& [x, y, z, w] = object.localRotation();
    const float xx = 2 * x * x, yy = 2 * y * y, zz = 2 * z * z;
    const float xy = 2 * x * y, xz = 2 * x * z, yz = 2 * y * z;
    const float wx = 2 * w * x, wy = 2 * w * y, wz = 2 * w * z;
    // Scaling the columns makes the scale act first, then the rotation, then the move. The
    // rotation must have length 1.
    return {{{{(1 - yy - zz) * sx, (xy - wz) * sy, (xz + wy) * sz, from.x},
              {(xy + wz) * sx, (1 - xx - zz) * sy, (yz - wx) * sz, from.y},
              {(xz - wy) * sx, (yz + wx) * sy, (1 - xx - yy) * sz, from.z},
              {0, 0, 0, 1}}}};
}

Matrix4 Poses::world(const SceneObject& object) {
    Matrix4 world = local(object);
    // Parents go on the left. At 1 under a parent at 10 with scale 2, an object ends up at 12.
    for (const SceneObject* up = object.parent(); up; up = up->parent()) world = local(*up) * world;
    return world;
}

} // namespace game
