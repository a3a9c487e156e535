/*
 * Turns a card by setting only its y angle, either at once or over time in a routine. The routine
 * counts its angles from 0, wherever the card lay, while FlipImmediately adds to the present
 * angle.
 */
#include "client/ui/motion/Flipper.h"

#include <utility>

#include "core/math/MathHelper.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(Flipper, Component, rectTransform, originalRotation)

static constexpr float turned = 179; // not 180, from where both ways back are as long

float Flipper::angle() const {
    return rectTransform->object()->localRotation().eulerAngles().y;
}

void Flipper::setAngle(float angle) {
    SceneObject& card = *rectTransform->object();
    Vector3 angles = card.localRotation().eulerAngles();
    angles.y = angle;
    card.setLocalRotation(Quaternion::Euler(angles));
}

void Flipper::SetOriginalRotation(float rotation) {
    originalRotation = rotation;
    ResetRotation();
}

void Flipper::ResetRotation() {
    if (rectTransform) setAngle(originalRotation);
}

void Flipper::FlipImmediately(bool flipBackwards) {
    setAngle(angle() + (flipBackwards ? -turned : turned));
}

void Flipper::StartFlip(float duration, float delay, std::function<void()> callback, bool flipBackwards) {
    start(FlipRoutine(duration, delay, std::move(callback), flipBackwards));
}

Routine Flipper::FlipRoutine(float duration, float delay, std::function<void()> callback,
                             bool flipBackwards) {
    co_await seconds(delay);
    const float end = flipBackwards ? -turned : turned;
    bool onEdge = false;
    for (float elapsed = 0; elapsed < duration;) {
        elapsed += FrameLoop::deltaTime();
        const float part = MathHelper::Clamp01(elapsed / duration);
        // Passes the edge at a part of 90 / 179, about 0.503, so a flip of one second changes its
        // face just after the middle. The flag keeps later frames from calling again.
        if (!onEdge && part * turned >= 90) {
            onEdge = true;
            if (callback) callback();
        }
        setAngle(end * part);
        co_await nextFrame();
    }
    // Reached without the edge only when the duration is 0 or less and the loop never ran; the
    // face must change even then.
    if (!onEdge && callback) callback();
    setAngle(end);
}

} // namespace game
