/*
 * Adds up the seen seconds since it was last enabled and hides its object once they exceed the
 * duration.
 */
#include "client/widgets/popups/AutoInactiveUI.h"

#include "client/ui/motion/SeenTime.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(AutoInactiveUI, Component, duration)

void AutoInactiveUI::onFrame() {
    elapsed_ += seenSeconds();
    if (elapsed_ > duration) object()->setActive(false);
}

} // namespace game
