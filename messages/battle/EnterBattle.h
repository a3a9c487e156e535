#pragma once

#include "battle/simulation/BattleSnapshot.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"

namespace game::NetMsg {

// The Result: the server has put the character into a battle. The client does not send the request.
class BattleStateNotifyToClient : public NetMsgBase {
public:
    class Result;
};

class BattleStateNotifyToClient::Result : public NetMsgResult {
public:
    Text globalServerAddr; // "host:port" of the global server that runs it, empty for the game server
    Text fieldId;

    void doSync(ISynchronizer& s) override {
        s.sync("globalServerAddr", globalServerAddr);
        s.sync("fieldId", fieldId);
    }
};

// The client has loaded the field and is ready.
class EnterBattleState : public NetMsgBase {
public:
    class Result;
};

class EnterBattleState::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    int32_t length = 0; // so many bytes of buf count
    List<uint8_t> buf;  // a frame with the battle's BattleParam
    std::shared_ptr<BattleSnapshot> snapshot;
    int32_t channelNumber = -1; // of the field

    void doSync(ISynchronizer& s) override {
        s.sync("length", length);
        s.syncbytes("buf", buf);
        s.sync("snapshot", snapshot);
        s.sync("channelNumber", channelNumber);
    }
};

class RemoveEntities : public NetMsgResult {
public:
    List<uint64_t> uids;

    void doSync(ISynchronizer& s) override { s.sync("uids", uids); }
};

} // namespace game::NetMsg
