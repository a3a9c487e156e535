/*
 * Turns the enter key into a click on the first shown button of a list, in the frame in which the
 * key goes down.
 */
#include "client/ui/buttons/EnterKey.h"

#include <algorithm>

#include "engine/device/Input.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Presses.h"

namespace game {

AUTHORED(EnterKey, Component)

void EnterKey::onFrame() {
    if (!Input::wentDown(Key::enter)) return;
    const auto isShown = [](const Ref<Button>& each) { return each && each->object()->active(); };
    const auto main = std::ranges::find_if(buttons, isShown);
    // Only the first shown button counts: if it is covered, no later one is tried.
    if (main == buttons.end() || !Pointer::reaches(*(*main)->object())) return;
    if (Presses::isUnseen(*object())) return;
    // The key is used up only once a click is certain, and before the click runs its actions.
    Input::use(Key::enter);
    Presses::clickByKey(**main);
}

} // namespace game
