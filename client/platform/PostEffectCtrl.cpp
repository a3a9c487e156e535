/*
 * Passes one switch on to the registered handlers, and lets each element turn the listed effects
 * of its camera off and later back to what they were. Elements register when enabled and leave
 * when disabled, so the manager reaches only those in use. WithoutPostEffects drives it by its
 * lifetime.
 */
#include "client/platform/PostEffectCtrl.h"

#include <algorithm>

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(PostEffectCtrlElement, Component, postEffects)

void PostEffectCtrlManager::EnableControl(bool activate) {
    if (!Instance) return;
    // Goes through a copy, since a handler may register or unregister during the call, which would
    // upset a loop over the member itself.
    for (IHandler* const each : std::vector(Instance->postEffectHandlers_)) {
        if (each) each->EnableControl(activate);
    }
}

void PostEffectCtrlManager::UnregisterPostEffectHandler(IHandler* handler) {
    const auto found =
        std::ranges::find_if(postEffectHandlers_, [&](IHandler* each) { return each == handler; });
    if (found != postEffectHandlers_.end()) postEffectHandlers_.erase(found);
}

void PostEffectCtrlElement::onEnable() {
    if (PostEffectCtrlManager::Instance) PostEffectCtrlManager::Instance->RegisterPostEffectHandler(this);
}
void PostEffectCtrlElement::onDisable() {
    if (PostEffectCtrlManager::Instance) PostEffectCtrlManager::Instance->UnregisterPostEffectHandler(this);
}

static bool& switchOf(PostEffects& effects, PostEffectCtrlElement::PostEffect effect) {
    switch (effect) {
        case PostEffectCtrlElement::PostEffect::bloom:
            return effects.bloom;
        case PostEffectCtrlElement::PostEffect::blur:
            return effects.blur;
        case PostEffectCtrlElement::PostEffect::depthOfField:
            break;
    }
    return effects.depthOfField;
}

void PostEffectCtrlElement::EnableControl(bool activate) {
    auto* const camera = object()->get<Camera>();
    if (!camera) return;
    // Only the first of several calls to switch off takes notes; a second would find all effects
    // off and note that. With bloom on and blur off the notes are {true, false}, and switching on
    // brings back just bloom.
    const bool remembers = !activate && !isOff_;
    isOff_ = !activate;
    if (remembers) orgActivates_.clear();
    for (std::size_t i = 0; i < postEffects.size(); ++i) {
        bool& isOn = switchOf(camera->effects, postEffects[i]);
        if (remembers) orgActivates_.push_back(isOn);
        // Notes go by the place in postEffects. An effect without one, as when nothing was
        // switched off before, is turned on.
        isOn = activate && (i >= orgActivates_.size() || orgActivates_[i]);
    }
}

} // namespace game
