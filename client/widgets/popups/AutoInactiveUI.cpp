#include "client/widgets/popups/AutoInactiveUI.h"

#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(AutoInactiveUI, Component, duration)

void AutoInactiveUI::onFrame() {
    elapsed_ += FrameLoop::deltaTime();
    if (elapsed_ > duration) object()->setActive(false);
}

} // namespace game
