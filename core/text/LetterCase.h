#pragma once

namespace game {

// The lower-case letter of any alphabet for one UTF-16 unit, the same on every device. For texts that players
// write; toLower serves names, keys and data.
char16_t lowerLetter(char16_t unit);
// A blank, tab or line end of any script.
bool isWhiteSpace(char16_t unit);

} // namespace game
