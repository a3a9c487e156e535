#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"

namespace game::NetMsg {

// Keeps a connection alive.
class Ping : public NetMsgBase {
public:
    class Result;

    static constexpr uint32_t TestQueryPing = 1; // a mobileCode for tests of servers

    int64_t sendTime = 0; // the sender's game tick
    uint32_t mobileCode = 0;

    bool IsLobbyMsg() const override { return true; }
    bool isBeforeLogin() const override { return true; }
    void doSync(ISynchronizer& s) override {
        s.sync("sendTime", sendTime);
        s.sync("mobileCode", mobileCode);
    }
};

class Ping::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    int64_t sendTime = 0; // the request's
    int64_t serverTick = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("sendTime", sendTime);
        s.sync("serverTick", serverTick);
    }
};

// Tells that the application went to the background or came back. There is no reply.
class AppPauseState : public NetMsgBase {
public:
    bool pauseStatus = false;
    bool switchingApp = false; // for the camera, the photos or a dialog to share something

    bool IsLobbyMsg() const override { return true; }
    void doSync(ISynchronizer& s) override {
        s.sync("pauseStatus", pauseStatus);
        s.sync("switchingApp", switchingApp);
    }
};

} // namespace game::NetMsg
