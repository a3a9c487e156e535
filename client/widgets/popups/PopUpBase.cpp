/*
 * Switches the popup's object on and off and counts down to its end. Close with a positive delay
 * only sets the time; onFrame takes the seen seconds off it and calls DoClose when none are left.
 * DoShow leaves a running countdown as it is, so who shows the popup again also calls Close to
 * start it anew.
 */
#include "client/widgets/popups/PopUpBase.h"

#include <utility>

#include "client/ui/motion/ScaleTween.h"
#include "client/ui/motion/SeenTime.h"
#include "client/ui/routines/GlobalRoutine.h"
#include "client/ui/windows/Attention.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(PopUpBase, Component, showTweenEnabled)

void PopUpBase::DoShow() {
    isComing_ = false;
    Attention::comesUp(*object());
    object()->setActive(true);
    if (showTweenEnabled) ScaleTween::Play(object(), 1.2f, 1, 0.3f, false, EaseValue::Method::EaseOut);
}

static Routine show(Ref<PopUpBase> popUp) {
    // It may have been destroyed, closed or already shown since the routine was started.
    if (popUp && popUp->isComing()) popUp->DoShow();
    co_return;
}
void PopUpBase::DoShowSoon() {
    // While it is coming, a further call starts no second routine.
    if (!std::exchange(isComing_, true)) GlobalRoutine::Get(show(this));
}

void PopUpBase::Close(float delay) {
    if (delay > 0) closingAfter_ = delay;
    if (delay == 0) DoClose();
}

void PopUpBase::DoClose() {
    closingAfter_ = 0;
    isComing_ = false;
    object()->setActive(false);
    const auto closed = OnClose; // which it may replace
    if (closed) closed(*this);
}

void PopUpBase::onFrame() {
    if (closingAfter_ <= 0 || !isClosingDelayPlay) return;
    if ((closingAfter_ -= seenSeconds()) <= 0) DoClose();
}

} // namespace game
