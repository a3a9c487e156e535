#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "messages/guild/GuildMsgResult.h"
#include "records/guild/GuildChatItem.h"

namespace game::NetMsg {

// All members get the Result of a chat message, the sender among them.

class GuildChat : public NetMsgBase {
public:
    class Result;

    Text msg;
    Text emotion;

    void doSync(ISynchronizer& s) override {
        s.sync("msg", msg);
        s.sync("emotion", emotion);
    }
};

class GuildChat::Result : public GuildMsgResult {
public:
    using GuildMsgResult::GuildMsgResult;

    std::shared_ptr<GuildChatItem> chat;

    void doSync(ISynchronizer& s) override {
        GuildMsgResult::doSync(s);
        s.sync("chat", chat);
    }
};

class GuildUnionChat : public NetMsgBase {
public:
    class Result;

    Text msg;
    Text emotion;
    List<uint64_t> guildIds; // the allied guilds that shall hear it

    void doSync(ISynchronizer& s) override {
        s.sync("msg", msg);
        s.sync("emotion", emotion);
        s.sync("guildIds", guildIds);
    }
};

class GuildUnionChat::Result : public GuildMsgResult {
public:
    using GuildMsgResult::GuildMsgResult;

    std::shared_ptr<GuildUnionChatItem> chat;

    void doSync(ISynchronizer& s) override {
        GuildMsgResult::doSync(s);
        s.sync("chat", chat);
    }
};

class GuildChatHistory : public NetMsgBase {
public:
    class Result;

    int32_t index = 0; // of the first line

    void doSync(ISynchronizer& s) override { s.sync("index", index); }
};

class GuildChatHistory::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    int32_t totalCount = 0; // of all stored lines
    List<std::shared_ptr<GuildChatItem>> chatmsgs;

    void doSync(ISynchronizer& s) override {
        s.sync("totalCount", totalCount);
        s.sync("chatmsgs", chatmsgs);
    }
};

} // namespace game::NetMsg
