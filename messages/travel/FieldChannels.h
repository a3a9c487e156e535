#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"

namespace game::NetMsg {

// A field is there several times: its channels, from 0.

class FieldChannelInfo : public NetMsgBase {
public:
    class Result;

    Text fieldId;
    int32_t currentChannelNumber = -1;

    void doSync(ISynchronizer& s) override {
        s.sync("fieldId", fieldId);
        s.sync("currentChannelNumber", currentChannelNumber);
    }
};

class FieldChannelInfo::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    int32_t maxChannelNumber = -1;                            // how many there are
    List<int32_t> channelUserCounts = std::vector<int32_t>(); // the characters in each

    void doSync(ISynchronizer& s) override {
        s.sync("maxChannelNumber", maxChannelNumber);
        s.sync("channelUserCounts", channelUserCounts);
    }
};

class ChangeFieldChannel : public NetMsgBase {
public:
    GAME_NESTED_ENUM(Kind, UI, Party) // by the player's own choice, or after a party member
    class Result;

    Text fieldId;
    int32_t currentChannelNumber = -1;
    int32_t newChannelNumber = -1;
    Kind kind = Kind::UI;

    void doSync(ISynchronizer& s) override {
        s.sync("fieldId", fieldId);
        s.sync("currentChannelNumber", currentChannelNumber);
        s.sync("newChannelNumber", newChannelNumber);
        s.syncenum("kind", kind);
    }
};

class ChangeFieldChannel::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    int32_t channelNumber = -1; // where the character is now

    void doSync(ISynchronizer& s) override { s.sync("channelNumber", channelNumber); }
};

} // namespace game::NetMsg
