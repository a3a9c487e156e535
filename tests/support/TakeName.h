#pragma once

#include "messages/store/BuyItem.h"
#include "tests/support/TestPlayer.h"

namespace game {

// He buys another name in the store, and is given the gold for it.
inline BuyItemResultType takeName(TestPlayer& player, const char* name) {
    player.theirs().team.gold = 10'000;
    NetMsg::BuyItem request;
    request.storeId = "NewName";
    request.amount = 1;
    request.nameToChange = name;
    return player.ask(request).result;
}

} // namespace game
