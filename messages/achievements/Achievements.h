#pragma once

#include "core/containers/Dictionary.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "records/events/EventDataSchema.h"
#include "state/rewards/RewardInfo.h"

namespace game::NetMsg {

// Daily missions are achievements too: the table tells which. All are known by their ids there.

class AchievementAddProgressNotify : public NetMsgResult {
public:
    // What to add to each achievement.
    Maybe<Dictionary<int32_t, int32_t>> progress = Dictionary<int32_t, int32_t>();

    void AddProgress(int32_t id, int32_t val) { progress.edit()[id] += val; }

    void doSync(ISynchronizer& s) override { s.sync("progress", progress); }
};

class AchievementSetProgressNotify : public NetMsgResult {
public:
    // What each achievement stands at now.
    Maybe<Dictionary<int32_t, int32_t>> progress = Dictionary<int32_t, int32_t>();

    void doSync(ISynchronizer& s) override { s.sync("progress", progress); }
};

// The missions of a new day begin.
class AchievementResetDailyMission : public NetMsgResult {
public:
    int32_t day = 0;
    uint32_t lastLoginTime = 0; // USec

    void doSync(ISynchronizer& s) override {
        s.sync("day", day);
        s.sync("lastLoginTime", lastLoginTime);
    }
};

class ReceiveAchievementReward : public NetMsgBase {
public:
    class Result;

    int32_t achievementId = 0;

    void doSync(ISynchronizer& s) override { s.sync("achievementId", achievementId); }
};

class ReceiveAchievementReward::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    int32_t newstep = 0; // of the achievement, as its progress
    std::shared_ptr<RewardInfo> reward;
    int32_t progress = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("newstep", newstep);
        s.sync("reward", reward);
        s.sync("progress", progress);
    }
};

// Takes all rewards of a kind.
class ReceiveAchievementRewardAll : public NetMsgBase {
public:
    class AchievementStep;
    class Result;

    int32_t achievementType = 0; // 0 achievements, 1 daily missions

    void doSync(ISynchronizer& s) override { s.sync("achievementType", achievementType); }
};

class ReceiveAchievementRewardAll::AchievementStep : public ISyncObjectNullable {
public:
    int32_t achievementId = 0;
    int32_t progress = 0;
    int32_t step = 0; // the new one

    void sync(ISynchronizer& s) override {
        s.sync("achievementId", achievementId);
        s.sync("progress", progress);
        s.sync("step", step);
    }
};

class ReceiveAchievementRewardAll::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    List<std::shared_ptr<AchievementStep>> newsteps;
    List<std::shared_ptr<RewardInfo>> rewards; // one for each step

    void doSync(ISynchronizer& s) override {
        s.sync("newsteps", newsteps);
        s.sync("rewards", rewards);
    }
};

// How far the character is in events.
class EventAchievementChangeNotify : public NetMsgResult {
public:
    // Only those that changed.
    List<std::shared_ptr<EventDataSchema>> eventList = std::vector<std::shared_ptr<EventDataSchema>>();

    void doSync(ISynchronizer& s) override { s.sync("eventList", eventList); }
};

// For manager accounts only.
class CheatAchievement : public NetMsgBase {
public:
    class Result;

    int32_t achievementId = 0;

    void doSync(ISynchronizer& s) override { s.sync("achievementId", achievementId); }
};

class CheatAchievement::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

} // namespace game::NetMsg
