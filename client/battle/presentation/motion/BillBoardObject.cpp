/*
 * Places the linked object on the line from its own object to the current camera, in the late
 * step. With its own object at (0, 0, 0), the camera at (0, 0, 10) and an offset of 1, it lands at
 * (0, 0, 1).
 */
#include "client/battle/presentation/motion/BillBoardObject.h"

#include "engine/scene/Camera.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(BillBoardObject, Component, linkObj, moveOffset)

void BillBoardObject::onLateFrame() {
    const Camera* const camera = Camera::current();
    if (!linkObj || !camera) return;
    const Vector3 at = object()->position();
    linkObj->setPosition(at + (camera->object()->position() - at).GetNormalized() * moveOffset);
}

} // namespace game
