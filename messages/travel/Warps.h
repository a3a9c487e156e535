#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"

namespace game::NetMsg {

// The move itself comes as a BattleStateNotifyToClient::Result.

class WarpToField : public NetMsgBase {
public:
    class Result;

    Text fieldId;                // none for the character's own field, the way back from a battle
    Text portalId;               // where to arrive; for a quest warp the NPC
    bool questWarp = false;      // to where a quest goes on
    bool useWarpPoint = false;   // pays with warp points
    bool forceEnterToPk = false; // even if the character has to pay there for killing players

    void doSync(ISynchronizer& s) override {
        s.sync("fieldId", fieldId);
        s.sync("portalId", portalId);
        s.sync("questWarp", questWarp);
        s.sync("useWarpPoint", useWarpPoint);
        s.sync("forceEnterToPk", forceEnterToPk);
    }
};

class WarpToField::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

class WarpToPortal : public NetMsgBase {
public:
    class Result;

    Text fieldId;
    Text portalId;

    void doSync(ISynchronizer& s) override {
        s.sync("fieldId", fieldId);
        s.sync("portalId", portalId);
    }
};

class WarpToPortal::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

} // namespace game::NetMsg
