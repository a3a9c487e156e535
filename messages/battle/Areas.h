#pragma once

#include "data/field/points/PosRot.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResult.h"

namespace game::NetMsg {

// A dungeon battle goes through areas: each is prepared, started and ended.

class PosRotByTeamId : public ISyncObjectNullable {
public:
    uint64_t monsterUid = 0;
    PosRot pos;

    void sync(ISynchronizer& s) override {
        s.sync("monsterUid", monsterUid);
        s.syncstr("pos", pos);
    }
};

class AreaPreparedNotify : public NetMsgResult {
public:
    int32_t area = 0;
    List<std::shared_ptr<PosRotByTeamId>> positions; // where the fighters start
    bool needPause = false;                          // the battle waits for StartArea

    void doSync(ISynchronizer& s) override {
        s.sync("area", area);
        s.sync("positions", positions);
        s.sync("needPause", needPause);
    }
};

// The player has seen what comes before the prepared area.
class StartArea : public NetMsgBase {
public:
    class Result;
};

class StartArea::Result : public NetMsgResult {};

class AreaStartedNotify : public NetMsgResult {
public:
    int32_t area = 0;
    int64_t startTick = 0; // the battle's new start, -1 to keep it

    void doSync(ISynchronizer& s) override {
        s.sync("area", area);
        s.sync("startTick", startTick);
    }
};

// All that was to be done in the area is done.
class EndAreaRequest : public NetMsgBase {
public:
    class Result;

    int32_t area = 0;

    void doSync(ISynchronizer& s) override { s.sync("area", area); }
};

class EndAreaRequest::Result : public NetMsgResult {};

class AreaEndedNotify : public NetMsgResult {
public:
    int32_t area = 0;
    int32_t winTeamFlag = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("area", area);
        s.sync("winTeamFlag", winTeamFlag);
    }
};

} // namespace game::NetMsg
