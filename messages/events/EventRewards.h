#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "records/events/EventDataSchema.h"
#include "state/rewards/RewardInfo.h"

namespace game::NetMsg {

// The reward of one day of an event, or of one step.
class EventDataReward : public ISyncObjectNullable {
public:
    uint64_t eventId = 0;
    uint8_t day = 0;
    std::shared_ptr<RewardInfo> reward;

    void sync(ISynchronizer& s) override {
        s.sync("eventId", eventId);
        s.sync("day", day);
        s.sync("reward", reward);
    }
};

class EventDataRewardRequest : public NetMsgBase {
public:
    class Result;

    uint64_t eventId = 0;
    uint8_t day = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("eventId", eventId);
        s.sync("day", day);
    }
};

class EventDataRewardRequest::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    uint64_t deleteEventId = 0; // the player has all of that event, and is out of it; 0 for none
    std::shared_ptr<EventDataSchema> eventDataSchema; // the character's new progress
    List<std::shared_ptr<EventDataReward>> rewards;

    void doSync(ISynchronizer& s) override {
        s.sync("deleteEventId", deleteEventId);
        s.sync("eventDataSchema", eventDataSchema);
        s.sync("rewards", rewards);
    }
};

// A code for the event of a platform store.
class ApplyOneStoreEvent : public NetMsgBase {
public:
    class Result;
};

class ApplyOneStoreEvent::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    Text pin;
    Text url;

    void doSync(ISynchronizer& s) override {
        s.sync("pin", pin);
        s.sync("url", url);
    }
};

} // namespace game::NetMsg
