#pragma once

#include <cstdint>
#include <string>

#include "core/settings/Platform.h"
#include "engine/device/Kit.h"

namespace game {

class InappPurchaseMgr;
class StoreData;

// The platform's own store, which takes real money, as the game's store and shops know it. Before there is
// one nothing is for sale for money.
class IMarket : public Kit<IMarket> {
public:
    struct Cost {
        std::string price;    // as players read it, "$4.99"
        std::string currency; // its code, "USD"
    };

    virtual Platform marketPlatform() { return Platform::None; }
    virtual std::string marketSubType() { return {}; }
    virtual Cost getProductCost(const StoreData& entry);              // what the tables say, in KRW
    virtual int32_t priceForOperators(const StoreData&) { return 0; } // whatever the player's currency
    virtual const InappPurchaseMgr& purchases(); // of the account, those under way too; none
};

} // namespace game
