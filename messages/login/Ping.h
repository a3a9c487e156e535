#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"

namespace game::NetMsg {

// Keeps a connection alive.
class Ping : public NetMsgBase {
public:
    class Result;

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

} // namespace game::NetMsg
