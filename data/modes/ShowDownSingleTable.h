#pragma once

#include <cstdint>
#include <utility>
#include <vector>

#include "core/assets/AssetPath.h"
#include "core/generic/Enum.h"
#include "data/items/ItemType.h"
#include "data/modes/ShowDownRules.h"

namespace game {

GAME_ENUM(RankTierType, Unranked = -1, Bronze, Silver, Gold, Platinum, Master)

class ShowDownSingleRankReward {
public:
    int32_t rank = 0; // the last one that gets it
    ItemType rewardItemType = ItemType::None;
    JSON_MEMBERS(rank, rewardItemType)

    void sync(ISynchronizer& s);
};

class ShowDownSingleTierData {
public:
    RankTierType tier = RankTierType::Bronze;
    TexturePath icon;
    int32_t limitRating = 0; // the lowest of the tier
    ItemType rewardItemType = ItemType::None;
    Text rewardBgColor;
    JSON_MEMBERS(tier, icon, limitRating, rewardItemType, rewardBgColor)

    void sync(ISynchronizer& s);
};

// The battle in which the last one standing wins.
class ShowDownSingleTable : public ShowDownRules {
public:
    std::vector<ShowDownSingleRankReward> rankRewards; // from the first rank on
    std::vector<ShowDownSingleTierData> tiers = {
        {.limitRating = 100}, {.limitRating = 200}, {.limitRating = 300}}; // from the lowest on
    int32_t PlayerCount = 30;
    JSON_MEMBERS_AFTER(ShowDownRules, rankRewards, tiers, PlayerCount)

    // Of a rank from 1 on.
    ItemType GetByRank(int32_t rank) const;
    // The tier of a rating. Below the first one that is Unranked and null, or the first one all the same.
    std::pair<RankTierType, const ShowDownSingleTierData*> GetTier(int32_t rating, bool allowUnranked) const;
    // The reward of the rank, and those of all tiers that the rating has reached.
    std::vector<ItemType> GetRankingRewards(int32_t ranking, int32_t rating) const;

    void OnPostLoadData(bool loadFromTable) override;
    bool CheckTableError() const override;

protected:
    void doSync(ISynchronizer& s) override;
};

} // namespace game
