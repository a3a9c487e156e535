#include "client/widgets/popups/PopUpBase.h"

#include "client/ui/motion/ScaleTween.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(PopUpBase, Component, showTweenEnabled)

void PopUpBase::DoShow() {
    object()->setActive(true);
    if (showTweenEnabled) ScaleTween::Play(object(), 1.2f, 1, 0.3f, false, EaseValue::Method::EaseOut);
}

void PopUpBase::Close(float delay) {
    if (delay > 0) closingAfter_ = delay;
    if (delay == 0) DoClose();
}

void PopUpBase::DoClose() {
    closingAfter_ = 0;
    object()->setActive(false);
    const auto closed = OnClose; // which it may replace
    if (closed) closed(*this);
}

void PopUpBase::onFrame() {
    if (closingAfter_ <= 0 || !isClosingDelayPlay) return;
    if ((closingAfter_ -= FrameLoop::deltaTime()) <= 0) DoClose();
}

} // namespace game
