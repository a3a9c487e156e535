/*
 * Answers whether a reward can give a certain item, pet or vehicle, by walking from its row to the
 * rows behind its entries. The overloads lead into each other: a spawn asks for each of its reward
 * ids, an id asks the cache and then the loaded table, and a row starts the walk. They share the
 * caller's cache, which is keyed by reward id alone, so it must not be used again for another
 * thing.
 */
#include "data/rewards/RewardTable.h"

#include <algorithm>

#include "data/field/spawns/ISpawnInfoData.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "data/pets/PetData.h"
#include "data/pets/VehicleData.h"

namespace game {

namespace {

// The row of the loaded table, or null.
const RewardData* findReward(std::string_view id) {
    const RewardTable* const table = Data::RewardTable();
    return table ? table->Get(id) : nullptr;
}

// Whether the entry draws from a group that the thing belongs to.
template <class Row>
bool namesGroupOf(const RewardItem& entry, const Row& row) {
    return !entry.group.empty() && std::ranges::find(row.groups, entry.group.get()) != row.groups.end();
}

// The reward that an entry refers to, or null.
const RewardData* referredBy(const RewardItem& entry) {
    return entry.type == RewardItem::Type::Reward ? entry.rewardData() : nullptr;
}

// The walk for items goes on through this: to the row that the entry refers to, else to the reward
// of the box that the entry's item is. Pets and vehicles use referredBy alone.
const RewardData* referredOrInBox(const RewardItem& entry) {
    if (const RewardData* const referred = referredBy(entry)) return referred;
    const ItemData* const box = entry.itemData();
    return box && box->kindType == ItemKindType::Box ? findReward(box->rewardId) : nullptr;
}

// Whether an entry of the reward, or of one behind its entries, gives the thing.
template <class Gives, class Behind>
bool isIncluded(const RewardData* reward, RewardTable::Cache& rewardCache, Gives gives, Behind behind) {
    // A null or empty reward is answered without an entry in the cache.
    if (!reward || reward->items.empty()) return false;
    std::vector<const RewardData*> rows = {reward}; // each once, however they refer to each other
    // Goes by index because rows grows inside the loop, which would invalidate iterators. Rows are
    // visited breadth first, and the search in rows before each push_back is what ends the walk
    // when rewards refer to each other in a circle.
    for (std::size_t i = 0; i < rows.size(); ++i) {
        const auto known = rewardCache.find(rows[i]->id);
        // A row known not to give the thing is skipped together with all behind it, as those were
        // covered when it was marked.
        if (known != rewardCache.end() && !known->second) continue;
        if (known != rewardCache.end()) return rewardCache[reward->id] = true;
        for (const RewardItem& entry : rows[i]->items) {
            // Marks only the row with the entry and the one that the walk began at. If A refers to
            // B, B to C, and C gives the thing, C and A become true while B stays unknown: the
            // path is not recorded, and B may not be on it when there are several.
            if (gives(entry)) return rewardCache[rows[i]->id] = rewardCache[reward->id] = true;
            const RewardData* const next = behind(entry);
            if (next && std::ranges::find(rows, next) == rows.end()) rows.push_back(next);
        }
    }
    // Only a walk that ran to its end without a hit proves anything about the rows in between, so
    // false is written here for all of them and not earlier.
    for (const RewardData* row : rows) rewardCache[row->id] = false;
    return false;
}

// What the cache remembers of an id, else what the reward's row says.
template <class Asks>
bool isIncludedById(std::string_view rewardId, const RewardTable::Cache& rewardCache, Asks asksRow) {
    // An empty id means no reward, so it is neither looked up nor cached.
    if (rewardId.empty()) return false;
    const auto known = rewardCache.find(std::string(rewardId));
    // An id without a row passes null on, which comes back as false and is not remembered.
    return known == rewardCache.end() ? asksRow(findReward(rewardId)) : known->second;
}

} // namespace

// Looks in this table, whereas the static methods use the loaded one. A period of 0 lasts for good
// and does not count.
bool RewardTable::IsPeriodReward(std::string_view rewardId) const {
    const RewardData* const reward = Get(rewardId);
    return reward &&
           std::ranges::any_of(reward->items, [](const RewardItem& entry) { return entry.period > 0; });
}

// Missing rows leave no gap, so places in the result need not match those in rewardIds: for a, x,
// b without a row for x, b moves from 2 to 1. An id given twice appears twice.
std::vector<const RewardData*> RewardTable::BuildRewardList(const List<std::string>& rewardIds) {
    std::vector<const RewardData*> rewards;
    for (const std::string& id : rewardIds) {
        if (const RewardData* const reward = findReward(id)) rewards.push_back(reward);
    }
    return rewards;
}

bool RewardTable::IsItemIncludedInReward(const RewardData* reward, const ItemData& itemData,
                                         Cache& rewardCache) {
    const auto gives = [&](const RewardItem& entry) {
        return entry.itemType == itemData.id || namesGroupOf(entry, itemData);
    };
    return isIncluded(reward, rewardCache, gives, referredOrInBox);
}

bool RewardTable::IsItemIncludedInReward(std::string_view rewardId, const ItemData& itemData,
                                         Cache& rewardCache) {
    return isIncludedById(rewardId, rewardCache, [&](const RewardData* reward) {
        return IsItemIncludedInReward(reward, itemData, rewardCache);
    });
}

bool RewardTable::IsItemIncludedInReward(const ISpawnInfoData& spawnInfoData, const ItemData& itemData,
                                         Cache& rewardCache) {
    const auto includesItem = [&](std::string_view rewardId) {
        return IsItemIncludedInReward(rewardId, itemData, rewardCache);
    };
    // Stops at the first reward that can give the item. The cache carries over from one id to the
    // next, so rows that they share are walked once if they do not give it.
    return std::ranges::any_of(spawnInfoData.rewardIds, includesItem) ||
           includesItem(spawnInfoData.rewardIdByDice) ||
           std::ranges::any_of(spawnInfoData.rewardIdsByRank, includesItem);
}

bool RewardTable::IsPetIncludedInReward(const RewardData* reward, const PetData& petData,
                                        Cache& rewardCache) {
    const auto gives = [&](const RewardItem& entry) {
        return entry.petId == petData.id || namesGroupOf(entry, petData);
    };
    return isIncluded(reward, rewardCache, gives, referredBy);
}

bool RewardTable::IsPetIncludedInReward(std::string_view rewardId, const PetData& petData,
                                        Cache& rewardCache) {
    return isIncludedById(rewardId, rewardCache, [&](const RewardData* reward) {
        return IsPetIncludedInReward(reward, petData, rewardCache);
    });
}

bool RewardTable::IsVehicleIncludedInReward(const RewardData* reward, const VehicleData& vehicleData,
                                            Cache& rewardCache) {
    const auto gives = [&](const RewardItem& entry) {
        return entry.vehicleId == vehicleData.id || namesGroupOf(entry, vehicleData);
    };
    return isIncluded(reward, rewardCache, gives, referredBy);
}

bool RewardTable::IsVehicleIncludedInReward(std::string_view rewardId, const VehicleData& vehicleData,
                                            Cache& rewardCache) {
    return isIncludedById(rewardId, rewardCache, [&](const RewardData* reward) {
        return IsVehicleIncludedInReward(reward, vehicleData, rewardCache);
    });
}

} // namespace game
