/*
 * Each frame turns the object so that its chosen side points at the camera.
 */
#include "client/ui/motion/Billboard.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(Billboard, Component, optional(cam), axis, addrot)

static Vector3 direction(Billboard::Axis axis) {
    switch (axis) {
        case Billboard::Axis::X:
            return Vector3::right;
        case Billboard::Axis::XMinus:
            return Vector3::left;
        case Billboard::Axis::Y:
            return Vector3::up;
        case Billboard::Axis::YMinus:
            return Vector3::down;
        case Billboard::Axis::ZMinus:
            return Vector3::back;
        case Billboard::Axis::Z:
            break;
    }
    return Vector3::forward;
}

void Billboard::onFrame() {
    // What is found stays in cam, so the search is repeated only while cam is empty.
    if (!cam) cam = Camera::current();
    if (!cam) return;
    const Vector3 toCamera = cam->object()->position() - object()->position();
    // The product works from right to left: addrot first, then the chosen side onto forward, then
    // forward onto the camera. For X, right becomes forward.
    const Quaternion side = Quaternion::FromToRotation(direction(axis), Vector3::forward);
    object()->setRotation(Quaternion::LookRotation(toCamera) * side * addrot);
}

} // namespace game
