#pragma once

#include <string>
#include <string_view>

namespace game::ChatText {

// What a player has written, as others may see it: without line ends, and without markup but for links to
// what the game has, such as "<chr>name</chr>".
std::string clean(std::string_view written);
// The same without the links: what is seen of it.
std::string plain(std::string_view written);

} // namespace game::ChatText
