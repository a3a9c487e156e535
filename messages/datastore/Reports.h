#pragma once

#include "messages/base/NetMsgBase.h"

namespace game::NetMsg {

// There are no replies to these. reporterId is the character who reports.

// A player complains about another.
class BadUserReport : public NetMsgBase {
public:
    uint64_t reporterId = 0;
    uint64_t badUserId = 0;
    Text desc;

    void doSync(ISynchronizer& s) override {
        s.sync("reporterId", reporterId);
        s.sync("badUserId", badUserId);
        s.sync("desc", desc);
    }
};

// Somebody has opened the developer console.
class GMConsoleUseReport : public NetMsgBase {
public:
    uint64_t reporterId = 0; // who opened it

    void doSync(ISynchronizer& s) override { s.sync("reporterId", reporterId); }
};

} // namespace game::NetMsg
