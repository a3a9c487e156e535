#pragma once

#include "messages/base/NetMsgResult.h"
#include "messages/system/SystemMsgBase.h"

namespace game::NetMsg {

// Announces something to many players.
class SystemMsgNotify : public NetMsgResult {
public:
    // Null when the reader does not know its class. Writing throws without one.
    std::shared_ptr<SystemMsgBase> msg;

    void doSync(ISynchronizer& s) override;
};

} // namespace game::NetMsg
