#include "data/rewards/RewardTable.h"

#include <algorithm>

#include "data/framework/Data.h"
#include "data/items/ItemData.h"

namespace game {

namespace {

bool namesItem(const RewardItem& entry, const ItemData& item) {
    return entry.itemType == item.id ||
           (!entry.group.empty() && std::ranges::find(item.groups, entry.group.get()) != item.groups.end());
}

// The reward that is behind an entry, or null.
const RewardData* referredBy(const RewardItem& entry) {
    if (entry.type == RewardItem::Type::Reward) return entry.rewardData();
    const ItemData* const box = entry.itemData();
    const RewardTable* const table = Data::RewardTable();
    return table && box && box->kindType == ItemKindType::Box ? table->Get(box->rewardId) : nullptr;
}

} // namespace

std::vector<const RewardData*> RewardTable::BuildRewardList(const List<std::string>& rewardIds) {
    std::vector<const RewardData*> rewards;
    const RewardTable* const table = Data::RewardTable();
    for (const std::string& id : rewardIds) {
        const RewardData* const reward = table ? table->Get(id) : nullptr;
        if (reward) rewards.push_back(reward);
    }
    return rewards;
}

bool RewardTable::IsItemIncludedInReward(const RewardData* reward, const ItemData& itemData,
                                         Cache& rewardCache) {
    if (!reward || reward->items.empty()) return false;
    std::vector<const RewardData*> rows = {reward}; // each once, however they refer to each other
    for (std::size_t i = 0; i < rows.size(); ++i) {
        const auto known = rewardCache.find(rows[i]->id);
        if (known != rewardCache.end() && !known->second) continue;
        if (known != rewardCache.end()) return rewardCache[reward->id] = true;
        for (const RewardItem& entry : rows[i]->items) {
            if (namesItem(entry, itemData)) return rewardCache[rows[i]->id] = rewardCache[reward->id] = true;
            const RewardData* const referred = referredBy(entry);
            if (referred && std::ranges::find(rows, referred) == rows.end()) rows.push_back(referred);
        }
    }
    for (const RewardData* row : rows) rewardCache[row->id] = false;
    return false;
}

} // namespace game
