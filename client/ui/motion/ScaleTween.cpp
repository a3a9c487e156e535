/*
 * Sets one size on all axes from the shared tween clock. Play only restarts that clock; the first
 * size comes with the next onFrame.
 */
#include "client/ui/motion/ScaleTween.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(ScaleTween, TransformTween, s, e)

ScaleTween* ScaleTween::Play(SceneObject* obj, float start, float end, float duration, bool hideOnFinish,
                             EaseValue::Method easeType, EaseValue::Style style) {
    auto& tween = obj->need<ScaleTween>();
    tween.s = start;
    tween.e = end;
    tween.restart(duration, hideOnFinish, easeType, style);
    return &tween;
}

void ScaleTween::onFrame() {
    const bool hides = advance() && hideOnFinish;
    // Halfway from 1 to 2 gives 1.5. A hiding end is set only without a duration.
    if (!hides || duration <= 0) object()->setLocalScale(Vector3::one * (s + (e - s) * way()));
    if (hides) object()->setActive(false);
}

} // namespace game
