#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"

namespace game::NetMsg {

// Chooses the main target of a fighter. The Result tells all clients.
class SetMainTarget : public NetMsgBase {
public:
    class Result;

    uint64_t monsterUid = 0;
    uint64_t targetUid = 0; // 0 for none

    void doSync(ISynchronizer& s) override {
        s.sync("monsterUid", monsterUid);
        s.sync("targetUid", targetUid);
    }
};

class SetMainTarget::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    uint64_t monsterUid = 0;
    uint64_t targetUid = 0; // 0 for none

    void doSync(ISynchronizer& s) override {
        s.sync("monsterUid", monsterUid);
        s.sync("targetUid", targetUid);
    }
};

// Only servers use it.
class SetAutoBattle : public NetMsgBase {
public:
    uint64_t monsterUid = 0;
    bool autoBattle = false;

    void doSync(ISynchronizer& s) override {
        s.sync("monsterUid", monsterUid);
        s.sync("autoBattle", autoBattle);
    }
};

// Whether the player attacks other players.
class SetPKState : public NetMsgBase {
public:
    bool pkState = false;

    void doSync(ISynchronizer& s) override { s.sync("pkState", pkState); }
};

} // namespace game::NetMsg
