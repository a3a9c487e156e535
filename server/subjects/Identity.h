#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "data/store/BuyItemResultType.h"

namespace game {

class Player;
class PointElem;
class StoreData;
namespace NetMsg {
class BuyItem;
}

// New names and classes for characters, which the store sells.
namespace Identity {

bool isFree(Player& player, const std::string& name); // nobody else of this server has it

// Ok for offers that are none of these, and when the character can have the requested name or class and pay
// what it costs beside the offer's own price.
BuyItemResultType check(Player& player, const StoreData& offer, const NetMsg::BuyItem& request);
// Gives the character the requested name or class, and takes those costs. After a change of class the
// character leaves its field, and is another TeamInfo.
void change(Player& player, const StoreData& offer, const NetMsg::BuyItem& request,
            std::vector<PointElem>& points);

} // namespace Identity
} // namespace game
