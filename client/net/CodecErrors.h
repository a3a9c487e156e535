#pragma once

namespace game {

// From here on the log shows the beginning of each packet that a codec refuses.
void logCodecErrors();

} // namespace game
