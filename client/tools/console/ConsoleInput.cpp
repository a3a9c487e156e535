#include "client/tools/console/ConsoleInput.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(ConsoleInput, TextInput)

// A press of the back quote may be written a frame later than it is seen, and again while it is held.
void ConsoleInput::onKeys() {
    const bool switches = Input::isHeld(Key::backQuote) || Input::cameUp(Key::backQuote);
    if (!switches && !Input::wentDown(Key::escape)) TextInput::onKeys();
}

} // namespace game
