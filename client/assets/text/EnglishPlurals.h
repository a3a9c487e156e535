#pragma once

#include <string>
#include <string_view>

namespace game {

// English texts with places say "{0} crystal(s)" or "{0} topaz(es)". This keeps the ending after any number
// but 1: it goes by the last number before the word, wherever that stands, and leaves tags alone. Without a
// number the text stays as it is.
std::string chooseEnglishPlurals(std::string_view text);

} // namespace game
