#pragma once

#include "data/events/EventDataInfo.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"

namespace game::NetMsg {

// What the server tells about events while the client runs.

// New or changed events.
class EventData_NewData : public NetMsgResult {
public:
    List<std::shared_ptr<EventDataInfo>> eventDataInfos;

    void doSync(ISynchronizer& s) override { s.sync("eventDataInfos", eventDataInfos); }
};

class EventData_DeleteData : public NetMsgResult {
public:
    List<uint64_t> eventIds;

    void doSync(ISynchronizer& s) override { s.sync("eventIds", eventIds); }
};

// Events that change what monsters drop, and their hot times.
class GlobalDropEventList : public NetMsgResult {
public:
    List<std::shared_ptr<EventDataInfo>> eventDataInfos;

    void doSync(ISynchronizer& s) override { s.sync("eventDataInfos", eventDataInfos); }
};

class SpecialInfoList : public NetMsgResult {
public:
    List<std::shared_ptr<EventDataInfo>> specialInfolist;

    void doSync(ISynchronizer& s) override { s.sync("specialInfolist", specialInfolist); }
};

class GetSpecialInfoList : public NetMsgBase {
public:
    class Result;
};

class GetSpecialInfoList::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    List<std::shared_ptr<EventDataInfo>> specialInfolist;

    void doSync(ISynchronizer& s) override { s.sync("specialInfolist", specialInfolist); }
};

// Events that are games.
class EventGameList : public NetMsgResult {
public:
    List<std::shared_ptr<EventDataInfo>> list;

    void doSync(ISynchronizer& s) override { s.sync("list", list); }
};

// Changes of data tables.
class TablePatchNotify : public NetMsgResult {
public:
    List<uint8_t> buf; // for TablePatchCreator::ParsePatch

    void doSync(ISynchronizer& s) override { s.syncbytes("buf", buf); }
};

} // namespace game::NetMsg
