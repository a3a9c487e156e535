/*
 * Moves the object between s and e on the clock of TransformTween. Both Play methods restart that
 * clock and run a frame at once, so the object does not show its old place first. At the end the
 * object is hidden or the component disabled.
 */
#include "client/ui/motion/PositionTween.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(PositionTween, TransformTween, s, e, relative, rewind)

void PositionTween::onCreate() {
    rectTr_ = object()->get<Rect>();
    resetStartPos();
}

void PositionTween::Play(bool rewind) {
    this->rewind = rewind;
    restart();
    onFrame();
}

PositionTween* PositionTween::Play(SceneObject* obj, const Vector3& start, const Vector3& end, float duration,
                                   bool hideOnFinish, EaseValue::Method easeType, EaseValue::Style style) {
    auto& tween = obj->need<PositionTween>();
    tween.s = start;
    tween.e = end;
    tween.rewind = false;
    tween.restart(duration, hideOnFinish, easeType, style);
    tween.onFrame();
    return &tween;
}

void PositionTween::onFrame() {
    const bool over = advance();
    const bool hides = over && hideOnFinish;
    // A run that hides skips its last place, as nobody would see it. Without a duration there was
    // no earlier frame, so the end is set before hiding.
    if (!hides || duration <= 0) {
        const float part = rewind ? 1 - way() : way();
        // With s at 0, e at 5 and a start of 2 on one axis, a relative move goes from 2 to 7.
        setPosition(Vector3::LerpUnclamped(s, e, part) + (relative ? startpos_ : Vector3()));
    }
    if (hides) {
        object()->setActive(false);
    } else if (over) {
        setEnabled(false);
    }
}

Vector3 PositionTween::position() const {
    if (!rectTr_) return object()->localPosition();
    return {rectTr_->anchoredPosition.x, rectTr_->anchoredPosition.y, rectTr_->z};
}

void PositionTween::setPosition(const Vector3& position) {
    if (!rectTr_) return object()->setLocalPosition(position);
    rectTr_->anchoredPosition = position;
    rectTr_->z = position.z;
}

} // namespace game
