/*
 * Passes the message inside through SystemMsgFactory in both directions.
 */
#include "messages/system/SystemMsgNotify.h"

#include "messages/system/SystemMsgFactory.h"

namespace game::NetMsg {

void SystemMsgNotify::doSync(ISynchronizer& s) {
    if (s.reading()) {
        msg = SystemMsgFactory::deserialize(s);
    } else {
        // Checked before anything is written, as serialize takes a reference and needs an object.
        if (!msg) throw InvalidOperationException("A SystemMsgNotify without a system message");
        SystemMsgFactory::serialize(*msg, s);
    }
}

} // namespace game::NetMsg
