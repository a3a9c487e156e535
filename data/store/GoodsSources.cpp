/*
 * Builds an index from goods to the rewards that give them and the store entries that sell them,
 * then answers queries from it. The constructor numbers the rewards, links them to each other and
 * adds the store entries. A query gathers the direct givers, follows the links back to the rewards
 * that lead to them, and collects what sells any of these. Places in the lists stand for the rows
 * until the result is made.
 */
#include "data/store/GoodsSources.h"

#include <algorithm>

#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "data/pets/PetData.h"
#include "data/pets/VehicleData.h"
#include "data/rewards/RewardTable.h"
#include "data/store/StoreTable.h"

namespace game {

GoodsSources::GoodsSources() {
    if (const RewardTable* const rewards = Data::RewardTable()) {
        for (const RewardData* reward : rewards->GetAll()) {
            rewardPlaces_[reward->id] = static_cast<int32_t>(rewards_.size());
            rewards_.push_back({.data = reward});
        }
    }
    // This needs a second pass: a reward may refer to one further down the table, and note finds
    // only rewards that already have a place.
    for (int32_t place = 0; place < std::ssize(rewards_); ++place) addReward(place);
    if (const StoreTable* const store = Data::StoreTable()) {
        for (const StoreData* entry : store->GetAll()) addStoreEntry(*entry);
    }
}

// The member pointer picks which list of the named reward gets the place. An id without a reward,
// such as that of an entry that refers to none, is ignored.
void GoodsSources::note(std::string_view rewardId, Places Reward::*list, int32_t place) {
    if (const int32_t* const reward = rewardPlaces_.find(rewardId)) {
        (rewards_[*reward].*list).push_back(place);
    }
}

void GoodsSources::addReward(int32_t place) {
    for (const RewardItem& entry : rewards_[place].data->items) {
        // A reward with two entries for the same item is listed twice here, and find drops the
        // repeat.
        itemGivers_[entry.itemType].push_back(place);
        if (!entry.petId.empty()) petGivers_[entry.petId].push_back(place);
        if (!entry.vehicleId.empty()) vehicleGivers_[entry.vehicleId].push_back(place);
        if (!entry.group.empty()) groupGivers_[entry.group].push_back(place);
        // The link is stored at the reward referred to, so that find can go from a reward to those
        // that give it.
        if (entry.type == RewardItem::Type::Reward) note(entry.group, &Reward::referredBy, place);
        const ItemData* const box = entry.itemData();
        if (box && box->kindType == ItemKindType::Box) note(box->rewardId, &Reward::inBoxOf, place);
    }
}

void GoodsSources::addStoreEntry(const StoreData& entry) {
    const auto place = static_cast<int32_t>(storeEntries_.size());
    storeEntries_.push_back(&entry);
    itemSellers_[entry.itemType].push_back(place);
    note(entry.rewardId1, &Reward::soldBy, place);
}

// Shared by the three kinds of goods. The row supplies its groups, and either list may be null
// when nothing gives or sells the thing directly.
template <class Row>
GoodsSources::Found GoodsSources::find(const Row& row, const Places* givers, const Places* sellers,
                                       bool inBoxes) const {
    Places rewards;
    // One flag for each reward keeps the list free of repeats and also ends the search when
    // rewards refer to each other in a circle.
    std::vector<bool> isThere(rewards_.size());
    const auto add = [&](const Places& places) {
        for (const int32_t place : places) {
            if (!isThere[place]) rewards.push_back(place);
            isThere[place] = true;
        }
    };
    if (givers) add(*givers);
    for (const std::string& group : row.groups) {
        if (const Places* const ofGroup = groupGivers_.find(group)) add(*ofGroup);
    }
    // The index stays valid while add appends, where an iterator might not. If A gives the item, B
    // refers to A and C refers to B, the list grows from A to A, B, C.
    for (std::size_t i = 0; i < rewards.size(); ++i) { // it grows meanwhile
        add(rewards_[rewards[i]].referredBy);
        if (inBoxes) add(rewards_[rewards[i]].inBoxOf);
    }
    // Places follow table order, so sorting them puts the rewards back into it.
    std::ranges::sort(rewards);

    Found found;
    Places entries = sellers ? *sellers : Places();
    for (const int32_t place : rewards) {
        const Reward& reward = rewards_[place];
        found.rewards.push_back(reward.data);
        entries.insert(entries.end(), reward.soldBy.begin(), reward.soldBy.end());
    }
    // An entry can come in both as a seller of the item and through a reward. Sorting brings the
    // repeats together, as unique needs.
    std::ranges::sort(entries);
    const auto twice = std::ranges::unique(entries);
    entries.erase(twice.begin(), twice.end());
    for (const int32_t place : entries) found.storeEntries.push_back(storeEntries_[place]);
    return found;
}

GoodsSources::Found GoodsSources::find(const ItemData& item) const {
    return find(item, itemGivers_.find(item.id), itemSellers_.find(item.id), true);
}

GoodsSources::Found GoodsSources::find(const PetData& pet) const {
    // Pets have no direct sellers in the index, and boxes are not followed for them, so store
    // entries come through rewards alone.
    return find(pet, petGivers_.find(pet.id), nullptr, false);
}

GoodsSources::Found GoodsSources::find(const VehicleData& vehicle) const {
    return find(vehicle, vehicleGivers_.find(vehicle.id), nullptr, false);
}

} // namespace game
