/*
 * Carries a chat line to the party: the request holds only the text and the emotion, and the
 * Result repeats both and adds who has sent them.
 */
#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"

namespace game::NetMsg {

class PartyChat : public NetMsgBase {
public:
    class Result;

    Text msg;
    Text emotion;

    void doSync(ISynchronizer& s) override {
        s.sync("msg", msg);
        s.sync("emotion", emotion);
    }
};

class PartyChat::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    // The request has no such field, so the answering side fills in the sender's id and name.
    uint64_t senderId = 0;
    Text senderName;
    Text msg;
    Text emotion;

    void doSync(ISynchronizer& s) override {
        s.sync("senderId", senderId);
        s.sync("senderName", senderName);
        s.sync("msg", msg);
        s.sync("emotion", emotion);
    }
};

} // namespace game::NetMsg
