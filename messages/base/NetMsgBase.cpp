/*
 * Visits the fields common to requests first, then the request's own.
 */
#include "messages/base/NetMsgBase.h"

namespace game {

void NetMsgBase::sync(ISynchronizer& s) {
    s.sync("deviceId", deviceId);
    s.sync("authKey", authKey);
    s.sync("packetIdx", packetIdx);
    doSync(s);
}

} // namespace game
