/*
 * Checks a sale or a throwing away, works out what it pays, and takes the goods from the bag.
 * isPossible has to pass first, since createReward uses the items it looks up without a check.
 * createReward must also run before settle, which removes those items.
 */
#include "state/bag/Selling.h"

#include <algorithm>
#include <map>
#include <set>

#include "data/items/ItemTable.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "state/TeamInfo.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoHelper.h"

namespace game {

bool Selling::isPossible(const TeamInfo& team) const {
    const auto canGo = [this](const ItemData& row) {
        // Throwing away ignores price and NoSell, but a locked item is still refused below.
        return throwAway || (row.sellPrice > 0 && !row.GetFlag(ItemFlag::NoSell));
    };
    std::set<uint64_t> seen;
    for (const uint64_t id : items) {
        const auto item = team.inventory.findItem(id);
        if (!item || !seen.insert(id).second || team.inventory.isEquiped(id)) return false;
        if (item->GetFlag(ItemFlag::Locked, false) || (!throwAway && item->noSell()) || !canGo(*item->data()))
            return false;
    }
    std::map<int32_t, int64_t> counts;
    for (const auto& stack : mats) {
        if (!stack || stack->num < 1) return false;
        // Amounts of one type are added up first: two stacks of 30 fail against 50 owned, though
        // each alone would fit. The 64-bit sum keeps large requests from overflowing.
        counts[stack->subId] += stack->num;
    }
    return std::ranges::all_of(counts, [&](const auto& count) {
        const auto own = team.inventory.findMaterial(count.first);
        return own && own->num >= count.second && own->data() && canGo(*own->data());
    });
}

std::unique_ptr<RewardInfo> Selling::createReward(const TeamInfo& team) const {
    auto reward = std::make_unique<RewardInfo>();
    const auto add = [&](const ItemData& row, int32_t count) {
        RewardInfoHelper::addPointOrCrystal(*reward, RewardInfoCreator::BonusInfo::Null, row.sellPriceType,
                                            int64_t{row.sellPrice} * count, "sell");
    };
    if (!throwAway) {
        for (const uint64_t id : items) add(*team.inventory.findItem(id)->data(), 1);
        for (const auto& stack : mats) add(*stack->data(), stack->num);
    }
    return reward;
}

void Selling::settle(Inventory& bag) const {
    for (const uint64_t id : items) bag.removeItem(id);
    for (const auto& stack : mats) bag.takeMaterial(stack->subId, stack->num);
}

} // namespace game
