#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "records/events/EventDataSchema.h"
#include "state/rewards/RewardInfo.h"

namespace game::NetMsg {

// The player looks at the pass. There is no reply.
class BattlePass_Open : public NetMsgBase {
public:
    uint64_t eventId = 0;

    void doSync(ISynchronizer& s) override { s.sync("eventId", eventId); }
};

class BattlePass_GetReward : public NetMsgBase {
public:
    class Result;

    uint64_t eventId = 0;
    bool isPremium = false;  // from the track that is paid for
    int32_t rewardIndex = 0; // the step

    void doSync(ISynchronizer& s) override {
        s.sync("eventId", eventId);
        s.sync("isPremium", isPremium);
        s.sync("rewardIndex", rewardIndex);
    }
};

class BattlePass_GetReward::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<RewardInfo> reward;
    std::shared_ptr<EventDataSchema> eventDataSchema;
    bool mailSent = false; // the reward went by mail

    void doSync(ISynchronizer& s) override {
        s.sync("reward", reward);
        s.sync("eventDataSchema", eventDataSchema);
        s.sync("mailSent", mailSent);
    }
};

} // namespace game::NetMsg
