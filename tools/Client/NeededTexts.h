#pragma once

#include <set>
#include <string>

namespace game {

// What players read of the rows of all tables, which have to be loaded: "itemnames@wolfpelt" for a text of
// sampledata/localstring/ and its key.
std::set<std::string> neededTexts();

} // namespace game
