/*
 * Turns a model about its vertical axis while the pointer is held. Each drag runs as a routine
 * that adds the pointer's movement to modelRotation and lets the shown rotation follow it
 * smoothly.
 */
#include "client/field/lobby/LobbyChrRotate.h"

#include <limits>

#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(LobbyChrRotate, Component, ModelRotateSpeed, ModelRotateSmoothTime)

static Quaternion turned(const Vector3& angles) {
    return Quaternion::Euler(angles.x, angles.y, angles.z);
}

void LobbyChrRotate::Set(SceneObject* target) {
    target_ = target;
    if (target) target->setLocalRotation(turned(modelRotation));
}

void LobbyChrRotate::startDrag() {
    // Ends a former drag first, so that two never turn the model at once.
    stopRoutines();
    start(drag());
}

Routine LobbyChrRotate::drag() {
    Vector3 smoothed = modelRotation, velocity;
    for (; Input::isHeld(Key::pointer); co_await nextFrame()) {
        const float speed = ModelRotateSpeed * (Input::touches().empty() ? 2 : 1);
        const float moved = Input::pointerMove().x / static_cast<float>(Screen::width());
        // Movement counts as a share of the screen's width: at speed 100, a touch that crosses a
        // tenth of it turns by 100 * 0.1 * -1500 * 0.02 = -300 degrees.
        modelRotation.y += speed * moved * -1500 * 0.02f;
        smoothed = Vector3::SmoothDamp(smoothed, modelRotation, velocity, ModelRotateSmoothTime,
                                       std::numeric_limits<float>::infinity(), FrameLoop::deltaTime());
        if (target_) target_->setLocalRotation(turned(smoothed));
    }
}

} // namespace game
