#pragma once

#include "data/store/StoreMenuCategory.h"
#include "messages/store/BuyItem.h"

namespace game {

class FieldBattle;
class Player;

// A pedlar comes to the village for half an hour, and again an hour later. For each character he has other
// goods, which nobody else sells.
namespace EventShops {

constexpr StoreMenuCategory goods = StoreMenuCategory::NpcShop9;

void open(FieldBattle& village); // now; a place may have several
// Sells any entry of the store, also these. Refuses as an answer does.
void sell(Player& player, const NetMsg::BuyItem& request, NetMsg::BuyItem::Result& reply);

} // namespace EventShops
} // namespace game
