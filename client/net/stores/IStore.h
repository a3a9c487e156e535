#pragma once

#include "data/items/ItemType.h"
#include "data/rewards/RewardType.h"
#include "data/store/StoreMenuCategory.h"
#include "engine/device/Kit.h"

namespace game {

class StoreData;

// The store as the rest of the interface knows it. Before there is one nothing is for sale.
class IStore : public Kit<IStore> {
public:
    // Whether a menu shows anything now.
    virtual bool sells(StoreMenuCategory) { return false; }
    // A menu that sells it.
    virtual StoreMenuCategory FindMenuCategory(RewardType, StoreMenuCategory otherwise) { return otherwise; }
    virtual StoreMenuCategory FindMenuCategory(ItemType, StoreMenuCategory otherwise) { return otherwise; }

    // Opens its window at an entry, or null for the menu itself. False when it cannot.
    virtual bool open(StoreMenuCategory, const StoreData*) { return false; }

    virtual void offerPlaces() {} // in the bag

    // The store of the player's guild, or that of castle owners for an entry of level -1.
    virtual bool openGuild(const StoreData*) { return false; }
};

} // namespace game
