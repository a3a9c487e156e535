#pragma once

#include <string>

#include "data/quests/AchievementTaskType.h"
#include "state/events/EventDataHandlerBase.h"

namespace game {

class BattlePassAchievementStep;
class BattlePassData;
class InappPurchaseMgr;
class RewardInfo;
class UserPurchaseInfo;

// How far a player is in one of the pass's achievements. The last three are what GetCurStep gives.
struct BattlePassAchievementStatus {
    AchievementTaskType taskType = AchievementTaskType::None;
    std::string taskSubValue;
    int32_t progress = 0;
    int32_t earnedPoint = 0;
    int32_t curStepNum = 0;
    bool completeTask = false;
    const BattlePassAchievementStep* curStepData = nullptr;
};

// A battle pass: achievements earn points, and points open the rewards of a free and a premium track. The
// numbers of the player's row are the progress of the achievements. An event that names no pass has no points
// and no rewards.
class BattlePassEventHandlerBase : public EventDataHandlerBase {
public:
    const class BattlePassData* BattlePassData() const; // null for none

    int32_t GetTotalEarnedPoint(const TeamInfo& teamInfo, const EventUserInfo& eventUserInfo) const;
    int32_t GetTotalMaxPoint() const;

    // Whether the player bought the premium track. The rewards below do not ask: their caller does.
    bool IsPremiumAvailable(const TeamInfo& teamInfo, const UserPurchaseInfo& userPurchaseInfo,
                            const InappPurchaseMgr& inappPurchaseMgr, uint32_t curTimeSec) const;

    // Each event has a pass of its own: one that was bought for an earlier event is forgotten, on both sides,
    // and can be bought again.
    static void forgetEarlierPass(const EventDataInfo& event, TeamInfo& team, UserPurchaseInfo& purchases);

    bool IsRewardReceived(const TeamInfo& teamInfo, const EventUserInfo& eventUserInfo, bool isPremium,
                          int32_t rewardIndex) const;
    // Whether the points are there and the reward was not received.
    bool IsRewardAvailable(const TeamInfo& teamInfo, const EventUserInfo& eventUserInfo, bool isPremium,
                           int32_t rewardIndex) const;
    // Makes that reward and those before it that were not received. Null when there is nothing to give.
    // Whoever gives it records that with ReceiveReward.
    std::unique_ptr<RewardInfo> MakeRewards(const TeamInfo& teamInfo, const EventUserInfo& eventUserInfo,
                                            bool msgIsPremium, int32_t msgRewardIndex) const;
    // Records that all rewards up to that one are received. Gives the row.
    std::shared_ptr<EventDataSchema> ReceiveReward(TeamInfo& teamInfo, EventUserInfo& eventUserInfo,
                                                   bool isPremium, int32_t rewardIndex) const;

private:
    mutable const class BattlePassData* battlePassData_ = nullptr;
    mutable int32_t maxPoint_ = -1; // not worked out yet
};

} // namespace game
