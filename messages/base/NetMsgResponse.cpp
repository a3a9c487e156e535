/*
 * Links a reply to its request by packet number, which is visited before the fields of
 * NetMsgResult.
 */
#include "messages/base/NetMsgResponse.h"

#include "messages/base/NetMsgBase.h"

namespace game {

NetMsgResponse::NetMsgResponse(const NetMsgBase* req) : reqPacketIdx(req ? req->packetIdx : -1) {}

void NetMsgResponse::sync(ISynchronizer& s) {
    s.sync("reqPacketIdx", reqPacketIdx);
    NetMsgResult::sync(s);
}

} // namespace game
