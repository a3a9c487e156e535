#pragma once

#include "messages/base/NetMsgResult.h"

namespace game::NetMsg {

// The answer to a request that failed.
class ServerError : public NetMsgResult {
public:
    Text packet; // the name of the request
    Text msg;
    Text log; // this and the next two help to find the cause
    Text dump;
    Text stack;
    int32_t reqPacketIdx = 0; // the packetIdx of the request

    void doSync(ISynchronizer& s) override {
        s.sync("packet", packet);
        s.sync("msg", msg);
        s.sync("log", log);
        s.sync("dump", dump);
        s.sync("stack", stack);
        s.sync("reqPacketIdx", reqPacketIdx);
    }
};

} // namespace game::NetMsg
