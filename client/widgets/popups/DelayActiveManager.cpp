/*
 * Turns the message SetTarget into DoShowSoon for the popup it carries; other names and null
 * pointers are ignored.
 */
#include "client/widgets/popups/DelayActiveManager.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(DelayActiveManager, Component)

void DelayActiveManager::onMessage(std::string_view name, const std::any& argument) {
    // any_cast wants the exact type, so a pointer to a derived popup gives null here.
    auto* const* const popUp = name == "SetTarget" ? std::any_cast<PopUpBase*>(&argument) : nullptr;
    if (popUp && *popUp) SetTarget(**popUp);
}

} // namespace game
