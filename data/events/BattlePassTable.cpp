/*
 * Works out how far a progress total has come in a battle pass and looks up what its two reward
 * tracks give. The caller passes the total in; nothing about a player is kept here. GetReward and
 * GetRequiredPoint both go through rewardStep, which does the range check.
 */
#include "data/events/BattlePassTable.h"

#include "sync/ISynchronizer.h"

namespace game {

void BattlePassAchievementStep::sync(ISynchronizer& s) {
    s.sync("progress", progress);
    s.sync("point", point);
}

int32_t BattlePassAchievement::GetEarnedPoint(int32_t totalProgress) const {
    int32_t points = 0;
    for (const BattlePassAchievementStep& step : steps) {
        // The early exit relies on steps being sorted by progress. With steps at 10, 20 and 30
        // worth 5 points each, a total of 20 earns 10.
        if (step.progress > totalProgress) break;
        points += step.point;
    }
    return points;
}

int32_t BattlePassAchievement::GetTotalPoint() const {
    int32_t points = 0;
    for (const BattlePassAchievementStep& step : steps) points += step.point;
    return points;
}

BattlePassAchievement::CurStep BattlePassAchievement::GetCurStep(int32_t totalProgress) const {
    CurStep current;
    for (const BattlePassAchievementStep& step : steps) {
        // With steps at 10 and 20, a total of 10 gives step 2, not complete, and a total of 20
        // gives step 2, complete.
        current = {&step, current.number + 1, step.progress <= totalProgress};
        if (!current.complete) break;
    }
    return current;
}

void BattlePassAchievement::sync(ISynchronizer& s) {
    s.syncenum("taskType", taskType);
    s.sync("taskTarget", taskTarget);
    s.sync("steps", steps);
}

void BattlePassRewardStep::sync(ISynchronizer& s) {
    s.sync("requiredPoint", requiredPoint);
    s.sync("rewardItem", rewardItem);
}

const BattlePassRewardStep* BattlePassData::rewardStep(bool isPremium, int32_t index) const {
    const std::vector<BattlePassRewardStep>& track = isPremium ? premiumRewards : freeRewards;
    return index >= 0 && index < std::ssize(track) ? &track[index] : nullptr;
}

const RewardItem* BattlePassData::GetReward(bool isPremium, int32_t index) const {
    const BattlePassRewardStep* const step = rewardStep(isPremium, index);
    // Null also covers a step that exists but has no item.
    return step && step->rewardItem.present() ? &step->rewardItem.get() : nullptr;
}

int32_t BattlePassData::GetRequiredPoint(bool isPremium, int32_t index) const {
    const BattlePassRewardStep* const step = rewardStep(isPremium, index);
    // A 0 can also be the requirement of an existing step.
    return step ? step->requiredPoint : 0;
}

void BattlePassData::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.sync("premiumStoreId", premiumStoreId);
    s.sync("bgImgPath", bgImgPath);
    s.sync("achievements", achievements);
    s.sync("freeRewards", freeRewards);
    s.sync("premiumRewards", premiumRewards);
}

} // namespace game
