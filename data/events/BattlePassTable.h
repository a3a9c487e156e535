#pragma once

#include <cstdint>
#include <vector>

#include "core/containers/Maybe.h"
#include "core/json/JsonMembers.h"
#include "data/framework/DataTable.h"
#include "data/quests/AchievementTaskType.h"
#include "data/rewards/RewardItem.h"

namespace game {

class BattlePassAchievementStep {
public:
    int32_t progress = 0; // at which it is reached
    int32_t point = 0;    // that it earns
    JSON_MEMBERS(progress, point)

    void sync(ISynchronizer& s);
};

// A task whose progress earns points of the pass.
class BattlePassAchievement {
public:
    // Where a player stands: the step to reach next and its number, from 1 on. When all are reached it is the
    // last one; null and 0 without steps.
    struct CurStep {
        const BattlePassAchievementStep* step = nullptr;
        int32_t number = 0;
        bool complete = true;
    };

    AchievementTaskType taskType = AchievementTaskType::None;
    Text taskTarget;
    std::vector<BattlePassAchievementStep> steps; // by ascending progress
    JSON_MEMBERS(taskType, taskTarget, steps)

    int32_t GetEarnedPoint(int32_t totalProgress) const;
    int32_t GetTotalPoint() const;
    CurStep GetCurStep(int32_t totalProgress) const;

    void sync(ISynchronizer& s);
};

class BattlePassRewardStep {
public:
    int32_t requiredPoint = 0;
    Maybe<RewardItem> rewardItem;
    JSON_MEMBERS(requiredPoint, rewardItem)

    void sync(ISynchronizer& s);
};

// A battle pass, which an event names by its checkValue. Each is a JSON file.
class BattlePassData : public IData<int32_t> {
public:
    int32_t id = 0;
    Text premiumStoreId; // the store row that sells the premium track
    Text bgImgPath;
    std::vector<BattlePassAchievement> achievements; // the player's event row counts them in this order
    std::vector<BattlePassRewardStep> freeRewards;
    std::vector<BattlePassRewardStep> premiumRewards;
    JSON_MEMBERS(id, premiumStoreId, bgImgPath, achievements, freeRewards, premiumRewards)

    // Of a step of the premium or the free track: null and 0 for one that is not there.
    const RewardItem* GetReward(bool isPremium, int32_t index) const;
    int32_t GetRequiredPoint(bool isPremium, int32_t index) const;

    int32_t GetId() const override { return id; }
    void SetId(int32_t value) override { id = value; }
    void sync(ISynchronizer& s) override;

private:
    const BattlePassRewardStep* rewardStep(bool isPremium, int32_t index) const;
};

class BattlePassTable : public DataTable<BattlePassData, int32_t> {};

} // namespace game
