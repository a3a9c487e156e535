#pragma once

namespace game {

class Component;

// While the listener lives, the player leaves the chat and the field that he is in when they are closed.
void leaveClosedContents(Component& listener);

} // namespace game
