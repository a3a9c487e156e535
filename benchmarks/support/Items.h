#pragma once

#include "data/items/ItemData.h"

namespace game {

// Items as a game has them, by the thousand. Every five share a name but for their grade.
std::string itemName(int number);
ItemData makeItem(int number);

} // namespace game
