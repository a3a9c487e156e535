#pragma once

#include <cstdint>
#include <string>

namespace game {

class Player;

// For a line that others will read, such as the title of a room. Refuses the request with that key of
// "errormsgs" unless it has 1 to `most` letters, no markup and no forbidden word. Who may not chat is told
// that.
void needPublicLine(const Player& player, const std::string& line, int32_t most, const char* otherwise);

} // namespace game
