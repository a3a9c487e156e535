#pragma once

namespace game {

// From here on the log shows the head of each packet that a codec refuses, and the operators hear of it.
void logCodecErrors();

} // namespace game
