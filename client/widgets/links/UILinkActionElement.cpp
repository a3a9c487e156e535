/*
 * Plays a timed effect on a control frame by frame, through the hooks begin, show and restore that
 * derived effects fill in. Enabling an element registers it with the manager, which later calls
 * ActionUI; disabling stops the effect and unregisters it.
 */
#include "client/widgets/links/UILinkActionElement.h"

#include "core/random/MersenneTwister.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(UILinkActionElement, Component, curType, delayTime, playTime)
AUTHORED(UILinkAction_Scale, UILinkActionElement, animCurve)
AUTHORED(UILinkAction_Shake, UILinkActionElement, shakeOffset)

void UILinkActionElement::onEnable() {
    if (UILinkActionManager::Instance) UILinkActionManager::Instance->registerUILink(*this);
}
void UILinkActionElement::onDisable() {
    StopUI();
    if (UILinkActionManager::Instance) UILinkActionManager::Instance->unregisterUILink(*this);
}

void UILinkActionElement::ActionUI() {
    // A running effect is ended first, so that begin() remembers the control at rest and not
    // halfway through.
    StopUI();
    begin();
    curTween_ = start(Tween());
}
void UILinkActionElement::StopUI() {
    if (!curTween_) return;
    curTween_.stop();
    restore();
}
Routine UILinkActionElement::Tween() {
    for (float passed = 0; passed < playTime; passed += FrameLoop::deltaTime()) {
        show(passed / playTime);
        co_await nextFrame();
    }
    restore();
}

void UILinkAction_Shake::show(float) {
    // An offset of 3 gives shifts from -3 to 3, measured from the remembered position, so they do
    // not add up.
    const auto within = [](float most) { return MersenneTwister::instance.Next(-most, most); };
    object()->setLocalPosition(initPosition_ + Vector3(within(shakeOffset.x), within(shakeOffset.y), 0));
}

} // namespace game
