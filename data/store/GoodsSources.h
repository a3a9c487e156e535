#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "core/containers/Dictionary.h"

namespace game {

class ItemData;
class PetData;
class RewardData;
class StoreData;
class VehicleData;
enum class ItemType : int32_t;

// Where goods can be had: which rewards can give them, as RewardTable::IsItemIncludedInReward and its like
// have it, and which entries of the store sell them. It looks through the loaded tables once, when it is
// made, which takes about as long as a few of those questions. After a patch of the tables it needs to be
// made anew.
class GoodsSources {
public:
    // In the order of their tables.
    struct Found {
        std::vector<const RewardData*> rewards;
        std::vector<const StoreData*> storeEntries; // of the item itself, or with a first reward of these
    };

    GoodsSources();

    Found find(const ItemData& item) const;
    Found find(const PetData& pet) const;
    Found find(const VehicleData& vehicle) const;

private:
    using Places = std::vector<int32_t>; // in the lists of rewards or store entries

    struct Reward {
        const RewardData* data;
        Places referredBy; // rewards with an entry for this one
        Places inBoxOf;    // rewards with an entry for a box that holds this one
        Places soldBy;     // store entries
    };

    void addReward(int32_t place);
    void addStoreEntry(const StoreData& entry);
    void note(std::string_view rewardId, Places Reward::*list, int32_t place);
    template <class Row>
    Found find(const Row& row, const Places* givers, const Places* sellers, bool inBoxes) const;

    std::vector<Reward> rewards_;
    std::vector<const StoreData*> storeEntries_;
    Dictionary<std::string, int32_t> rewardPlaces_;
    // The rewards whose own entries give a thing, or something of a group, and the store entries of an item.
    Dictionary<ItemType, Places> itemGivers_, itemSellers_;
    Dictionary<std::string, Places> petGivers_, vehicleGivers_, groupGivers_;
};

} // namespace game
