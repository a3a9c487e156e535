#pragma once

#include "messages/base/NetMsgResult.h"

namespace game {

class NetMsgBase;

// The reply to one request. A reply class takes both constructors over: `using
// NetMsgResponse::NetMsgResponse;`
class NetMsgResponse : public NetMsgResult {
public:
    int32_t reqPacketIdx = -1; // the packetIdx of the request, -1 for none

    NetMsgResponse() = default;
    explicit NetMsgResponse(const NetMsgBase* req);

    void sync(ISynchronizer& s) override;
};

} // namespace game
