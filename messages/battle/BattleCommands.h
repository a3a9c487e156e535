#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"

namespace game {
class Cmd;
}

namespace game::NetMsg {

// A command of the player's character for the battle. There is no reply: the Notify brings the command back,
// as to all other clients.
class NetMsg_CmdReq : public NetMsgBase {
public:
    class Result;
    class Notify;

    bool preExecute = false; // the client has carried it out already
    int32_t type = 0;        // its CmdTypes
    List<uint8_t> buf;       // the command, as CmdSerializer writes it

    NetMsg_CmdReq() = default;
    explicit NetMsg_CmdReq(Cmd& cmd);

    void doSync(ISynchronizer& s) override {
        s.sync("preExecute", preExecute);
        s.sync("type", type);
        s.syncbytes("buf", buf);
    }
};

class NetMsg_CmdReq::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

class NetMsg_CmdReq::Notify : public NetMsgResult {
public:
    int32_t type = 0;
    List<uint8_t> buf;

    void doSync(ISynchronizer& s) override {
        s.sync("type", type);
        s.syncbytes("buf", buf);
    }
};

} // namespace game::NetMsg
