#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"

namespace game::NetMsg {

// Asks the login server for a place on a game server.
class SelectGameServer : public NetMsgBase {
public:
    class Result;

    int32_t gameServerIdx = 0;

    bool IsLobbyMsg() const override { return true; }
    void doSync(ISynchronizer& s) override { s.sync("gameServerIdx", gameServerIdx); }
};

// Comes again and again while the player waits. It ends with an error or an address.
class SelectGameServer::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    Text error;
    int32_t waitingOrder = 0; // the place in the queue
    Text gameServerAddr;      // "host:port"
    int64_t otp = 0;          // for AuthToGameServer

    void doSync(ISynchronizer& s) override {
        s.sync("error", error);
        s.sync("waitingOrder", waitingOrder);
        s.sync("gameServerAddr", gameServerAddr);
        s.sync("otp", otp);
    }
};

// Leaves the queue.
class CancelSelectGameServer : public NetMsgBase {
public:
    class Result;
};

class CancelSelectGameServer::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    Text error;

    void doSync(ISynchronizer& s) override { s.sync("error", error); }
};

// Where a player is. The client does not ask for it.
class GetGameServer : public NetMsgBase {
public:
    class Result;

    bool IsLobbyMsg() const override { return true; }
};

class GetGameServer::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    Text gameServerAddr;
    Text battleStateId;
    Text fieldId;

    void doSync(ISynchronizer& s) override {
        s.sync("gameServerAddr", gameServerAddr);
        s.sync("battleStateId", battleStateId);
        s.sync("fieldId", fieldId);
    }
};

} // namespace game::NetMsg
