#pragma once

#include "messages/base/NetMsgResult.h"

namespace game::NetMsg {

// A text of the server for this player.
class ServerMsgNotify : public NetMsgResult {
public:
    GAME_NESTED_ENUM(MsgType, Toast, MsgWindowOk, Debug = 100, Log, Warning, Error)

    MsgType msgType = MsgType::Toast; // how to show it; from Debug on it is only logged
    Text rawMsg;
    Text category; // with key, the localized text that is shown when rawMsg is empty
    Text key;

    void doSync(ISynchronizer& s) override {
        s.syncenum("msgType", msgType);
        s.sync("rawMsg", rawMsg);
        s.sync("category", category);
        s.sync("key", key);
    }
};

} // namespace game::NetMsg
