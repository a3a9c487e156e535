#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace game {

// Plain operations on texts. Letter case is ASCII: names, keys and data cells hold no other letters.

std::string toLower(std::string_view text);
bool equalsIgnoreCase(std::string_view a, std::string_view b);
bool containsIgnoreCase(std::string_view text, std::string_view part);

// Without the blanks, tabs and line ends around it.
std::string_view trim(std::string_view text);

// Every piece between the separators, empty ones included: one piece for a text without a separator. The
// pieces point into the text.
std::vector<std::string_view> split(std::string_view text, char separator);

std::string replaceAll(std::string_view text, std::string_view what, std::string_view with);

} // namespace game
