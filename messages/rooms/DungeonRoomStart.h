#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResult.h"

namespace game::NetMsg {

// The master sets both options at once.
class DungeonRoomChangeOption : public NetMsgBase {
public:
    class Notify;

    bool isPublic = false;    // it stands in the lists, and anybody may join
    bool isAutoStart = false; // it starts as soon as it is full

    void doSync(ISynchronizer& s) override {
        s.sync("isPublic", isPublic);
        s.sync("isAutoStart", isAutoStart);
    }
};

class DungeonRoomChangeOption::Notify : public NetMsgResult {
public:
    bool isPublic = false;
    bool isAutoStart = false;

    void doSync(ISynchronizer& s) override {
        s.sync("isPublic", isPublic);
        s.sync("isAutoStart", isAutoStart);
    }
};

// The master starts the battle. The server looks for a match and tells everybody how it goes.
class DungeonRoomStart : public NetMsgBase {
public:
    class FindingMatchNotify;
    class WillBeStartedNotify;
    class CanceledNotify;
};

class DungeonRoomStart::FindingMatchNotify : public NetMsgResult {};

class DungeonRoomStart::WillBeStartedNotify : public NetMsgResult {
public:
    uint64_t battleId = 0; // 0 for none yet; else each member answers DungeonRoomReady
    int64_t startingTick = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("battleId", battleId);
        s.sync("startingTick", startingTick);
    }
};

// The room waits as before.
class DungeonRoomStart::CanceledNotify : public NetMsgResult {};

class DungeonRoomReady : public NetMsgBase {};

} // namespace game::NetMsg
