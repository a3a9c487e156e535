/*
 * Adds up an angle and sets it as the whole rotation about one axis, so any other rotation of the
 * object is overwritten. The angle grows with time, or with the pointer's way while it is held
 * down.
 */
#include "client/battle/presentation/motion/AutoRotation.h"

#include "engine/device/Input.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(AutoRotation, Component, RotaionAxis, rotationSpeed)
AUTHORED(AutoRotation_p, AutoRotation)

// The angle stays within -180 and 180 degrees.
void AutoRotation::processRotation(float moveValue) {
    rotationAngle_ += moveValue;
    // What goes beyond the limit is dropped: 179 and a step of 3 give -180.
    if (std::abs(rotationAngle_) > 180) rotationAngle_ = rotationAngle_ > 0 ? -180 : 180;
    object()->setRotation(Quaternion::AngleAxis(rotationAngle_, RotaionAxis));
}
void AutoRotation::onFrame() {
    processRotation(rotationSpeed * FrameLoop::deltaTime());
}

void AutoRotation_p::onFrame() {
    updateMouse();
    if (!rotationObject_) AutoRotation::onFrame();
}
void AutoRotation_p::updateMouse() {
    const float pos = Input::pointer().x;
    if (Input::wentDown(Key::pointer)) {
        rotationObject_ = true;
        // Starting from the present position makes the first step zero, so the thing does not jump
        // when it is touched.
        lastPos_ = pos;
    }
    if (Input::cameUp(Key::pointer)) rotationObject_ = false;
    if (!rotationObject_) return;
    // A pointer that moves 10 to the right turns it by -10 degrees.
    processRotation(lastPos_ - pos);
    lastPos_ = pos;
}

} // namespace game
