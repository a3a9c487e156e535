#pragma once

namespace game {

// Whether the server has said nothing for some seconds, though it was pinged. It speaks again, or the line is
// lost soon.
bool isLineSilent();
// Whether the player has lost the line, or is about to: what he has asked for gets no answer any more.
bool isLineLost();

} // namespace game
