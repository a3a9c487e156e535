#pragma once

#include <string_view>

namespace game {

// False for a text in another encoding, which players would read as strange signs.
bool isUtf8(std::string_view text);

} // namespace game
