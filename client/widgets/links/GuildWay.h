#pragma once

#include <string>

namespace game {

// Leads the members of a guild to a page of its window: "raid", "expdungeon", "castlebattle" or "pvp". All
// others are told that they need a guild. With alone all other windows close first.
void leadToGuildPage(const std::string& page, bool alone = false);

} // namespace game
