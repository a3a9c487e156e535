#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace game::ChatText {

// What a player has written, as others may see it: without line ends, and without markup but for links to
// what the game has, such as "<chr>name</chr>".
std::string clean(std::string_view written);
// The same without the links: what is seen of it.
std::string plain(std::string_view written);

// Changes the words of a cleaned text and leaves the tags of its links as they are: letters of a tag belong
// to no word.
using Change = std::function<std::string(std::string_view)>;
std::string changeBetweenTags(std::string_view cleaned, const Change& change);

} // namespace game::ChatText
