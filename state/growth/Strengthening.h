#pragma once

#include "data/events/HotTimes.h"
#include "data/growth/ItemStrengthenResult.h"
#include "data/items/ItemType.h"

namespace game {

class ItemSchema;
class MersenneTwister;
class TeamInfo;

// An attempt to raise the strengthen level of an item by one. It takes gold, a stone, and a second one if
// that shall protect the item.
class Strengthening {
public:
    ItemType stone = ItemType::None;
    ItemType guard = ItemType::None; // None for no protection
    HotTimes hotTimes = {};          // of this moment: they raise the chance

    // Whether the character has all that, and these stones are for this item of its bag at its level.
    bool isPossible(const TeamInfo& team, const ItemSchema& item) const;
    static int32_t price(const ItemSchema& item); // in gold
    // The chance from 0 to 1; 0 without a stone and at the highest level.
    float successRate(const ItemSchema& item) const;

    // The server's part: draws how it goes and changes the item. One that is destroyed stays as it was.
    ItemStrengthenResult draw(MersenneTwister& random, ItemSchema& item) const;
    // For client and server: the stones leave the bag, and its item becomes as it is now, or goes. The gold
    // is paid apart.
    void settle(TeamInfo& team, const ItemSchema& now, ItemStrengthenResult result) const;
    // The same without the stones, for the item with that id. One that is destroyed may come as none.
    static void settle(TeamInfo& team, uint64_t id, const ItemSchema* now, ItemStrengthenResult result);

private:
    bool canGuard(const ItemSchema& item) const;
};

} // namespace game
