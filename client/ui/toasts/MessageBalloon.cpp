/*
 * Shows a text in a balloon and destroys its object on Close or after a given duration.
 */
#include "client/ui/toasts/MessageBalloon.h"

#include "client/ui/motion/SeenTime.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(MessageBalloon, Component, labelText, optional(bg), margin)
AUTHORED(SystemMessage, Component, labelMsgText)

void MessageBalloon::ShowWindow(const std::string& msg, float duration) {
    alive_ = true;
    labelText->setText(msg);
    if (duration > 0) start(CloseAfter(duration));
}

Routine MessageBalloon::CloseAfter(float duration) {
    co_await untilSeen(duration);
    Close();
}

void MessageBalloon::Close() {
    // Cleared before destroy(), so that a second Close, as from onDisable, does nothing.
    if (std::exchange(alive_, false)) object()->destroy();
}

} // namespace game
