#pragma once

namespace game {

// Lets the log show the head of each packet that a codec refuses from now on, and the operators hear of it.
void logCodecErrors();

} // namespace game
