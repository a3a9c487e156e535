/*
 * Reads the world rotation each frame, replaces the angles of the locked axes and writes it back.
 * With X and Z locked at 0, (30, 90, 10) becomes (0, 90, 0).
 */
#include "client/battle/presentation/motion/LockRotate.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(LockRotateElem, Component, lockX, lockY, lockZ, angles)

void LockRotateElem::onFrame() {
    Vector3 turned = object()->rotation().eulerAngles();
    if (lockX) turned.x = angles.x;
    if (lockY) turned.y = angles.y;
    if (lockZ) turned.z = angles.z;
    object()->setRotation(Quaternion::Euler(turned));
}

} // namespace game
