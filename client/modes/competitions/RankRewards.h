#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "client/modes/ClearRewardWidget.h"
#include "data/modes/ShowDownSingleTable.h"
#include "engine/ui/Graphic.h"

namespace game {

class RankingWidget;

// What the ranks of a week bring in the arena.
class ClearRewardWidget_Arena : public ClearRewardWidget {
public:
    // The title of a rank, with a place for it: "~" stands before the last one of several.
    static std::string GetStringFmt(int32_t rank);

    void Show(bool show) override;
    COMPONENT

protected:
    Rewards getRewards() override { return rewardsNormal; }
    std::string getStringFmt(int32_t rank) override { return GetStringFmt(rank); }

private:
    Rewards rewardsNormal;
};

// What a week of showdowns brings, by rank and by tier, and what the player has reached.
class ClearRewardWidget_ShowDownSingle : public ClearRewardWidget {
public:
    Ref<SmartGrid> gradeRewardGrid;
    Ref<Label> myRating, myRanking;
    Ref<SceneObject> inBattleObj; // in place of the ranking
    Ref<Image> myTierIcon;        // hidden below the first tier

    void Set(int32_t lastWeekRating, uint32_t lastWeekRanking, bool inBattle);
    COMPONENT

protected:
    void InvalidateGrid() override;

private:
    int32_t lastWeekRating = 0;
    uint32_t lastWeekRanking = 0;
    bool inBattle = false;
};

// A tier.
class ClearRewardItem_ShowDownSingle : public Component {
public:
    Ref<Image> bg, tierIcon;
    Ref<Label> tmp_tierName, tmp_reward;

    void Set(const ShowDownSingleTierData& tier);
    COMPONENT
};

// What all ranks up to the one that is shown get.
class ClearRewardItem_ShowDownSingleByRank : public Component {
public:
    Ref<RankingWidget> ranking;
    Ref<Label> tmp_reward;

    void Set(const ShowDownSingleRankReward& reward);
    COMPONENT
};

} // namespace game
