#pragma once

namespace game {

class Component;

// Leads the player out of the chat and the field that he is in when they are closed, while the listener
// lives.
void leaveClosedContents(Component& listener);

} // namespace game
