#pragma once

#include "data/quests/ContentType.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"

namespace game::NetMsg {

// Asks for the phases of all battles that open at certain times. The client leaves the fields as they are.
class BattleStatusTime : public NetMsgBase {
public:
    class Info;
    class Result;

    ContentType contentType = ContentType::None;
    uint32_t endTime = 0;

    void doSync(ISynchronizer& s) override {
        s.syncenum("contentType", contentType);
        s.sync("endTime", endTime);
    }
};

class BattleStatusTime::Info : public ISyncObjectNullable {
public:
    Text targetId; // this and raceType name what is open, such as a boss
    ContentType contentType = ContentType::None;
    Text raceType;
    int32_t phase = 0;
    uint32_t endTime = 0; // of the phase, USec
    uint32_t startTime = 0;

    void sync(ISynchronizer& s) override {
        s.sync("targetId", targetId);
        s.syncenum("contentType", contentType);
        s.sync("raceType", raceType);
        s.sync("phase", phase);
        s.sync("endTime", endTime);
        s.sync("startTime", startTime);
    }
};

class BattleStatusTime::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    List<std::shared_ptr<Info>> infoList;

    void doSync(ISynchronizer& s) override { s.sync("infoList", infoList); }
};

// One of these times has changed.
class BattleStatusTimeNotify : public NetMsgResult {
public:
    std::shared_ptr<BattleStatusTime::Info> info;

    void doSync(ISynchronizer& s) override { s.sync("info", info); }
};

} // namespace game::NetMsg
