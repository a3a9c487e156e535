#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "messages/guild/GuildMsgResult.h"

namespace game::NetMsg {

// Offers skylight for the right to attack a castle.
class CastleBattleBid_Request : public NetMsgBase {
public:
    GAME_NESTED_ENUM(ResultCode, Success, AlreadyBidding, LowPreBidPrice, minBidPrice, InvalidCastleId,
                     NotBiddingPeriod, OwnerCantBidding, DuplicateBidCost)
    class Result;

    Text castleId;
    int32_t bid = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("castleId", castleId);
        s.sync("bid", bid);
    }
};

class CastleBattleBid_Request::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

// Begins or ends the stream of CastleStateNotify.
class CastleState_Subscribe : public NetMsgBase {
public:
    bool subscribe = false;

    void doSync(ISynchronizer& s) override { s.sync("subscribe", subscribe); }
};

// The client does not listen to it.
class GuildCastleBidFailed : public GuildMsgResult {
public:
    using GuildMsgResult::GuildMsgResult;
};

} // namespace game::NetMsg
