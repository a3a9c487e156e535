/*
 * Shows a short message and hides it by itself: Set() notes the real time and activates the
 * object, and onFrame() moves the bar until it is full.
 */
#include "client/social/family/ProposeNoticeWidget.h"

#include "client/ui/windows/Window.h"
#include "engine/loop/FrameLoop.h"

namespace game {

AUTHORED(ProposeNoticeWidget, Component, txt_message, stampTimeline, stampCoolTime)

void ProposeNoticeWidget::Set(const Text& name, bool isPropose) {
    begun_ = FrameLoop::realTime();
    stampTimeline->setValue(0);
    txt_message->setText(isPropose ? textOf("proposewindow", "arrived.propose", {name})
                                   : textOf("proposewindow", "arrived.joinfamily", {name}));
    object()->setActive(true);
}

void ProposeNoticeWidget::onFrame() {
    // With stampCoolTime 3, the bar stands at 0.5 after 1.5 seconds and the object goes off at 3.
    stampTimeline->setValue(static_cast<float>(FrameLoop::realTime() - begun_) / stampCoolTime);
    if (stampTimeline->value() >= 1) object()->setActive(false);
}

} // namespace game
