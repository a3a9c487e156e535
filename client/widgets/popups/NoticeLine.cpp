/*
 * Lets each notice that is enabled hide the one before it, which the shared shown_ remembers.
 */
#include "client/widgets/popups/NoticeLine.h"

#include <utility>

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(NoticeLine, AutoInactiveUI)

void NoticeLine::onEnable() {
    AutoInactiveUI::onEnable();
    // A notice that is enabled again must not hide itself.
    const Ref<NoticeLine> before = std::exchange(shown_, this);
    if (before && before != this) before->object()->setActive(false);
}

} // namespace game
