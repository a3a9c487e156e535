/*
 * Overwrites the flag in each frame, so a press that nobody consumes lasts until the next one.
 */
#include "client/ui/buttons/BackButtonHandler.h"

#include "engine/device/Input.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(BackButtonHandler, Component)

void BackButtonHandler::onFrame() {
    IsBackButtonPressed = Input::wentDown(Key::escape);
}

} // namespace game
