#pragma once

#include "data/events/EventDataInfo.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "records/events/EventDataSchema.h"
#include "records/events/EventUserInfo.h"

namespace game::NetMsg {

// The events that run. Parts of the list come first, as Result_EventData, then the Result.
class GetEventDataList : public NetMsgBase {
public:
    class Result_EventData;
    class Result;

    static constexpr int32_t MaxSize = 8000; // only servers use it
};

class GetEventDataList::Result_EventData : public NetMsgResult {
public:
    List<std::shared_ptr<EventDataInfo>> eventInfolist;
    int32_t listState = 0; // 0 the first part, 1 one between, 2 the last

    bool isStart() const { return listState == 0; }
    bool isProcessing() const { return listState == 1; }
    bool isEnd() const { return listState == 2; }

    void doSync(ISynchronizer& s) override {
        s.sync("eventInfolist", eventInfolist);
        s.sync("listState", listState);
    }
};

class GetEventDataList::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<EventUserInfo> eventUserInfo;
    List<std::shared_ptr<EventDataSchema>> teamEvents; // how far the character is in them

    void doSync(ISynchronizer& s) override {
        s.sync("eventUserInfo", eventUserInfo);
        s.sync("teamEvents", teamEvents);
    }
};

// A game master starts events, or ends them.
class CheatEvent : public NetMsgBase {
public:
    bool add = false;
    List<std::shared_ptr<EventDataInfo>> eventDataInfo;

    void doSync(ISynchronizer& s) override {
        s.sync("add", add);
        s.sync("eventDataInfo", eventDataInfo);
    }
};

} // namespace game::NetMsg
