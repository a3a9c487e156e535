#pragma once

#include "records/cash/InappPurchaseMgr.h"

namespace game {

// What the player buys with real money.
class InAppMgr {
public:
    inline static InappPurchaseMgr purchases; // of the account that is signed in
};

} // namespace game
