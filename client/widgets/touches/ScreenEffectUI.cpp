/*
 * Shows short effects at touches from a pool of fixed size. prepareEffectUI fills the pool,
 * showEffect uses its members in a ring, and each of them counts down its own time and then hides
 * itself. checkLiveTime_ is both clock and state: from 0 up the effect is shown, below 0 it is
 * free.
 */
#include "client/widgets/touches/ScreenEffectUI.h"

#include "engine/loop/FrameLoop.h"
#include "engine/templates/Templates.h"

namespace game {

AUTHORED(ScreenEffectEle, Component, liveTime)
AUTHORED(ScreenEffectUI, Component, startPrepareCount, touchEffectParent, optional(screenCanvas))

void ScreenEffectEle::showEffect(const Vector3& newPos) {
    if (isActivate()) return;
    checkLiveTime_ = liveTime;
    object()->setLocalPosition(newPos);
    object()->setActive(true);
}
void ScreenEffectEle::hideEffect() {
    checkLiveTime_ = -1;
    object()->setActive(false);
}
void ScreenEffectEle::onFrame() {
    if (!isActivate()) return;
    checkLiveTime_ -= FrameLoop::deltaTime();
    if (checkLiveTime_ < 0) hideEffect();
}

void ScreenEffectUI::prepareEffectUI() {
    touchEffects.clear();
    ringBufferPos = 0;
    const std::vector<SceneObject*> made = touchEffectParent->children();
    if (made.empty()) return;
    for (std::size_t i = 0; std::cmp_less(i, startPrepareCount); ++i) {
        // With 3 children and a count of 10, the first 3 rounds take the children and the other 7
        // copy the first. Children beyond the count stay out of the pool.
        SceneObject* const each = i < made.size() ? made[i] : Templates::copy(*made[0], touchEffectParent);
        auto* const effect = each->get<ScreenEffectEle>();
        if (!effect) continue;
        // Makes each one free and unseen, whatever state the template was saved in.
        effect->hideEffect();
        touchEffects.emplace_back(effect);
    }
}

Vector3 ScreenEffectUI::screenToUiPos(Vector2 point) const {
    // If the point cannot be converted, it is used as it is.
    return screenCanvas ? Canvas::toLocal(point, *touchEffectParent).value_or(point) : point;
}
void ScreenEffectUI::showEffect(Vector2 newPos) {
    if (touchEffects.empty()) return;
    ScreenEffectEle* const effect = touchEffects[ringBufferPos];
    // Moves on even if the effect turns out to be busy. With 10 effects the position runs from 0
    // to 9 and back to 0; an empty pool must not get here, as it would divide by zero.
    ringBufferPos = (ringBufferPos + 1) % touchEffects.size();
    if (effect) effect->showEffect(screenToUiPos(newPos));
}
void ScreenEffectUI::HideAllEffects() {
    for (ScreenEffectEle* const each : touchEffects) {
        if (each) each->hideEffect();
    }
}

} // namespace game
