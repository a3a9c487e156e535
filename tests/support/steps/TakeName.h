#pragma once

#include "tests/support/TestPlayer.h"
#include "tests/support/steps/BuyOne.h"

namespace game {

// He buys another name in the store, and is given the gold for it.
inline BuyItemResultType takeName(TestPlayer& player, const char* name) {
    player.theirs().team.gold = 10'000;
    return player.ask(buyOne("NewName", name)).result;
}

} // namespace game
