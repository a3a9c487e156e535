/*
 * Finds the rewards and the tier that a player has reached by rank and rating, and reports reward
 * items that have no data. Ranks and tiers are both searched as ascending lists, but a rank entry
 * holds the last rank it serves and a tier the lowest rating it accepts. The two checks run at
 * different points, rank rewards after loading and tiers in CheckTableError.
 */
#include "data/modes/ShowDownSingleTable.h"

#include <algorithm>

#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "data/framework/Data.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

// None means no reward on purpose and is not an error.
bool isMissing(ItemType item) {
    return item != ItemType::None && !Data::GetItemData(item);
}

} // namespace

void ShowDownSingleRankReward::sync(ISynchronizer& s) {
    s.sync("rank", rank);
    s.syncenum("rewardItemType", rewardItemType);
}

void ShowDownSingleTierData::sync(ISynchronizer& s) {
    s.syncenum("tier", tier);
    s.sync("icon", icon);
    s.sync("limitRating", limitRating);
    s.syncenum("rewardItemType", rewardItemType);
    s.sync("rewardBgColor", rewardBgColor);
}

ItemType ShowDownSingleTable::GetByRank(int32_t rank) const {
    // Without this, rank 0 would match the first entry.
    if (rank == 0) return ItemType::None;
    const auto found = std::ranges::find_if(
        rankRewards, [&](int32_t last) { return last >= rank; }, &ShowDownSingleRankReward::rank);
    // A rank behind the last entry gets nothing; the last reward does not carry on.
    return found == rankRewards.end() ? ItemType::None : found->rewardItemType;
}

std::pair<RankTierType, const ShowDownSingleTierData*> ShowDownSingleTable::GetTier(
    int32_t rating, bool allowUnranked) const {
    // Looks for the first tier still out of reach; the one before it is the tier reached. With
    // limits 100, 200 and 300, a rating of 250 stops at 300 and gives the 200 tier, and 300 runs
    // to the end and gives the last.
    auto next = std::ranges::find_if(
        tiers, [&](int32_t limit) { return limit > rating; }, &ShowDownSingleTierData::limitRating);
    if (next == tiers.begin()) {
        if (allowUnranked || tiers.empty()) return {RankTierType::Unranked, nullptr};
        // A rating of 50 stops at the first tier. One step on makes the step back below land on
        // that tier; the test for an empty list keeps this within bounds.
        ++next;
    }
    const ShowDownSingleTierData& reached = *std::prev(next);
    return {reached.tier, &reached};
}

std::vector<ItemType> ShowDownSingleTable::GetRankingRewards(int32_t ranking, int32_t rating) const {
    std::vector<ItemType> rewards;
    const ItemType ofRank = GetByRank(ranking);
    if (ofRank != ItemType::None) rewards.push_back(ofRank);
    for (const ShowDownSingleTierData& tier : tiers) {
        // Tiers add up, so a rating of 250 collects from the 100 and the 200 tier. Items without
        // data are left out, and an item named twice is listed twice.
        if (tier.limitRating <= rating && Data::GetItemData(tier.rewardItemType)) {
            rewards.push_back(tier.rewardItemType);
        }
    }
    return rewards;
}

void ShowDownSingleTable::OnPostLoadData(bool loadFromTable) {
    // A bad item is only logged; the entry stays in the list.
    for (const auto& [rank, item] : rankRewards) {
        if (!isMissing(item)) continue;
        Logger::Error(format("ShowDownSingle Rank RewardItemType is invalid. ranking:{0} RewardItemType:{1}",
                             rank, EnumUtil<ItemType>::ToString(item)));
    }
    ShowDownRules::OnPostLoadData(loadFromTable);
}

bool ShowDownSingleTable::CheckTableError() const {
    for (const ShowDownSingleTierData& tier : tiers) {
        if (!isMissing(tier.rewardItemType)) continue;
        Logger::Error(
            format("ShowDownSingle Tier RewardItemType is invalid. limitRating:{0} RewardItemType:{1}",
                   tier.limitRating, EnumUtil<ItemType>::ToString(tier.rewardItemType)));
    }
    return true;
}

void ShowDownSingleTable::doSync(ISynchronizer& s) {
    s.checkVersion(2);
    s.sync("rankRewards", rankRewards);
    s.sync("tiers", tiers);
    ShowDownRules::doSync(s);
    s.sync("PlayerCount", PlayerCount);
}

} // namespace game
