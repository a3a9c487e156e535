/*
 * Sends a mail written by a player, either to one character or to a guild. Each request declares
 * its own Error, and its Result carries one back, with None when there is nothing to report.
 */
#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"

namespace game::NetMsg {

// To one character.
class Mail_SendMsg : public NetMsgBase {
public:
    // Nested in the request, so this is a different type from Mail_SendGuild::Error, whose second
    // value has another meaning.
    GAME_NESTED_ENUM(Error, None, NoReceiver)
    class Result;

    Text title;
    Text msg;
    // A name and not an id, so it may fit nobody; NoReceiver is there for that.
    Text receiverName;

    void doSync(ISynchronizer& s) override {
        s.sync("title", title);
        s.sync("msg", msg);
        s.sync("receiverName", receiverName);
    }
};

class Mail_SendMsg::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    Error error = Error::None;

    void doSync(ISynchronizer& s) override { s.syncenum("error", error); }
};

// To all others of the sender's guild.
class Mail_SendGuild : public NetMsgBase {
public:
    GAME_NESTED_ENUM(Error, None, NoGuild)
    class Result;

    Text title;
    Text msg;

    // No guild is sent along, as the sender's own is meant.
    void doSync(ISynchronizer& s) override {
        s.sync("title", title);
        s.sync("msg", msg);
    }
};

class Mail_SendGuild::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    // Inside the nested class, Error is found in Mail_SendGuild.
    Error error = Error::None;

    void doSync(ISynchronizer& s) override { s.syncenum("error", error); }
};

} // namespace game::NetMsg
