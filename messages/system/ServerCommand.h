#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"

namespace game::NetMsg {

// A command of game masters that has no message of its own.
class CheatServerCommand : public NetMsgBase {
public:
    class Result;

    Text cmd; // in lower case
    Text arg0;
    Text arg1;

    void doSync(ISynchronizer& s) override {
        s.sync("cmd", cmd);
        s.sync("arg0", arg0);
        s.sync("arg1", arg1);
    }
};

class CheatServerCommand::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    Text msg;
    float elapsed = 0; // the seconds that it took

    void doSync(ISynchronizer& s) override {
        s.sync("msg", msg);
        s.sync("elapsed", elapsed);
    }
};

} // namespace game::NetMsg
