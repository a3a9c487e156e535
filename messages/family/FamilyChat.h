/*
 * Carries a line of chat to a whole family or to one receiver. The request holds only the receiver
 * and what is said; the Result repeats these and adds who sent it, when, and whether it is a
 * system message.
 */
#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"

namespace game::NetMsg {

class FamilyChat : public NetMsgBase {
public:
    class Result;

    uint64_t receiver = 0; // 0 for the whole family
    Text msg;
    Text emotion;

    void doSync(ISynchronizer& s) override {
        s.sync("receiver", receiver);
        s.sync("msg", msg);
        s.sync("emotion", emotion);
    }
};

class FamilyChat::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    // The request has no such field, so the sender's id has to be filled in when the Result is
    // made.
    uint64_t senderId = 0;
    Text senderName;
    uint64_t receiver = 0;
    Text msg;
    Text emotion;
    uint32_t sendTime = 0;    // USec
    bool isSystemMsg = false; // the server has written it

    void doSync(ISynchronizer& s) override {
        s.sync("senderId", senderId);
        s.sync("senderName", senderName);
        s.sync("receiver", receiver);
        s.sync("msg", msg);
        s.sync("emotion", emotion);
        s.sync("sendTime", sendTime);
        s.sync("isSystemMsg", isSystemMsg);
    }
};

} // namespace game::NetMsg
