#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/guild/GuildMsgResult.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/guild/GuildMemberInfo.h"
#include "records/guild/GuildNewsSchema.h"

namespace game::NetMsg {

class GuildRequestJoin : public NetMsgBase {
public:
    class Result;
    class Notify;

    uint64_t guildId = 0;

    void doSync(ISynchronizer& s) override { s.sync("guildId", guildId); }
};

class GuildRequestJoin::Result : public GuildMsgResult {
public:
    using GuildMsgResult::GuildMsgResult;

    std::shared_ptr<GuildJoinStateSchema> guildJoinState;

    void doSync(ISynchronizer& s) override {
        GuildMsgResult::doSync(s);
        s.sync("guildJoinState", guildJoinState);
    }
};

// Tells the guild who wants to join.
class GuildRequestJoin::Notify : public GuildMsgResult {
public:
    using GuildMsgResult::GuildMsgResult;

    std::shared_ptr<GuildMemberInfo> memberInfo;

    void doSync(ISynchronizer& s) override {
        GuildMsgResult::doSync(s);
        s.sync("memberInfo", memberInfo);
    }
};

// Also takes the request to join back.
class GuildLeave : public NetMsgBase {
public:
    class Result;
};

class GuildLeave::Result : public GuildMsgResult {
public:
    using GuildMsgResult::GuildMsgResult;

    uint64_t memberId = 0;

    void doSync(ISynchronizer& s) override {
        GuildMsgResult::doSync(s);
        s.sync("memberId", memberId);
    }
};

// What a character is in a guild has changed; null once it is nothing any more.
class GuildInfoChangedNotify : public GuildMsgResult {
public:
    using GuildMsgResult::GuildMsgResult;

    uint64_t memberId = 0;
    uint64_t mark = 0;
    Text guildName;
    std::shared_ptr<GuildJoinStateSchema> joinState;

    void doSync(ISynchronizer& s) override {
        GuildMsgResult::doSync(s);
        s.sync("memberId", memberId);
        s.sync("mark", mark);
        s.sync("guildName", guildName);
        s.sync("joinState", joinState);
    }
};

class GuildNewsNotify : public GuildMsgResult {
public:
    using GuildMsgResult::GuildMsgResult;

    std::shared_ptr<GuildNewsSchema> news;
    int32_t exp = 0;      // that the guild gained by it
    int32_t totalExp = 0; // after it

    void doSync(ISynchronizer& s) override {
        GuildMsgResult::doSync(s);
        s.sync("news", news);
        s.sync("exp", exp);
        s.sync("totalExp", totalExp);
    }
};

} // namespace game::NetMsg
