#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "messages/guild/GuildMsgResult.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/guild/GuildSchema.h"

namespace game::NetMsg {

class GuildCreate : public NetMsgBase {
public:
    class Result;

    Text name;
    uint64_t mark = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("name", name);
        s.sync("mark", mark);
    }
};

class GuildCreate::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<GuildJoinStateSchema> guildJoinState;

    void doSync(ISynchronizer& s) override { s.sync("guildJoinState", guildJoinState); }
};

class GuildDestroy : public NetMsgBase {
public:
    class Result;

    Text name;

    void doSync(ISynchronizer& s) override { s.sync("name", name); }
};

class GuildDestroy::Result : public GuildMsgResult {
public:
    using GuildMsgResult::GuildMsgResult;
};

class GuildChangeMark : public NetMsgBase {
public:
    class Result;

    uint64_t idx = 0;

    void doSync(ISynchronizer& s) override { s.sync("idx", idx); }
};

class GuildChangeMark::Result : public GuildMsgResult {
public:
    using GuildMsgResult::GuildMsgResult;

    uint64_t idx = 0;

    void doSync(ISynchronizer& s) override {
        GuildMsgResult::doSync(s);
        s.sync("idx", idx);
    }
};

class GuildChangeOption : public NetMsgBase {
public:
    class Result;

    GuildSchema::JoinType joinType = GuildSchema::JoinType::Open;
    Text notice;
    int32_t limitLevel = 0; // of characters that may join
    Text chatNotice;

    void doSync(ISynchronizer& s) override {
        s.syncenum("joinType", joinType);
        s.sync("notice", notice);
        s.sync("limitLevel", limitLevel);
        s.sync("chatNotice", chatNotice);
    }
};

class GuildChangeOption::Result : public GuildMsgResult {
public:
    using GuildMsgResult::GuildMsgResult;

    GuildSchema::JoinType joinType = GuildSchema::JoinType::Open;
    Text notice;
    int32_t limitLevel = 0;
    Text chatNotice;

    void doSync(ISynchronizer& s) override {
        GuildMsgResult::doSync(s);
        s.syncenum("joinType", joinType);
        s.sync("notice", notice);
        s.sync("limitLevel", limitLevel);
        s.sync("chatNotice", chatNotice);
    }
};

// Also lets in who has asked to join.
class GuildChangeMemberClassType : public NetMsgBase {
public:
    class Result;

    uint64_t memberid = 0;
    GuildSchema::MemberType type = GuildSchema::MemberType::None;
    bool degrade = false; // takes a class away; for the master's, it names who becomes master

    void doSync(ISynchronizer& s) override {
        s.sync("memberid", memberid);
        s.syncenum("type", type);
        s.sync("degrade", degrade);
    }
};

class GuildChangeMemberClassType::Result : public GuildMsgResult {
public:
    using GuildMsgResult::GuildMsgResult;

    uint64_t memberId = 0;
    GuildSchema::MemberType type = GuildSchema::MemberType::None;

    void doSync(ISynchronizer& s) override {
        GuildMsgResult::doSync(s);
        s.sync("memberId", memberId);
        s.syncenum("type", type);
    }
};

// Also refuses who has asked to join.
class GuildBanMember : public NetMsgBase {
public:
    class Result;

    uint64_t memberid = 0;

    void doSync(ISynchronizer& s) override { s.sync("memberid", memberid); }
};

class GuildBanMember::Result : public GuildMsgResult {
public:
    using GuildMsgResult::GuildMsgResult;

    uint64_t memberId = 0;

    void doSync(ISynchronizer& s) override {
        GuildMsgResult::doSync(s);
        s.sync("memberId", memberId);
    }
};

} // namespace game::NetMsg
