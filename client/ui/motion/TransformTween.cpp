#include "client/ui/motion/TransformTween.h"

#include <cmath>

#include "client/ui/motion/Repeat.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(TransformTween, Component, duration, hideOnFinish, easeType, style)

void TransformTween::restart() {
    object()->setActive(true);
    setEnabled(true);
    elapsed = 0;
}

void TransformTween::restart(float seconds, bool hides, EaseValue::Method ease, EaseValue::Style repeat) {
    duration = seconds;
    hideOnFinish = hides;
    easeType = ease;
    style = repeat;
    restart();
}

bool TransformTween::advance() {
    elapsed += FrameLoop::deltaTime();
    // Keeps the time within one way there and back, as a large float would lose the steps of single frames.
    if (style != EaseValue::Style::Once && duration > 0) elapsed = std::fmod(elapsed, 2 * duration);
    return Repeat::isOver(style, elapsed, duration);
}

float TransformTween::way() const {
    const float progress = Repeat::progress(style, elapsed, duration);
    return MathHelper::Clamp01(EaseValue::GetEaseVal(progress, easeType, false));
}

} // namespace game
