#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "messages/guild/GuildMsgResult.h"
#include "records/guild/GuildSchema.h"
#include "records/guild/GuildUnionSchema.h"

namespace game::NetMsg {

// An alliance of two guilds, by the id of its row.

// Asks another guild.
class GuildUnionRequest : public NetMsgBase {
public:
    class Result;

    uint64_t targetGuildId = 0;

    void doSync(ISynchronizer& s) override { s.sync("targetGuildId", targetGuildId); }
};

class GuildUnionRequest::Result : public GuildMsgResult {
public:
    using GuildMsgResult::GuildMsgResult;

    std::shared_ptr<GuildUnionSchema> guildUnion;
    int32_t errorCode = 0; // a GuildUnionSchema::UnionErrorType, or 0

    void doSync(ISynchronizer& s) override {
        GuildMsgResult::doSync(s);
        s.sync("union", guildUnion);
        s.sync("errorCode", errorCode);
    }
};

// The other guild agrees.
class GuildUnionComplete : public NetMsgBase {
public:
    class Result;

    uint64_t unionUid = 0;

    void doSync(ISynchronizer& s) override { s.sync("unionUid", unionUid); }
};

class GuildUnionComplete::Result : public GuildMsgResult {
public:
    using GuildMsgResult::GuildMsgResult;

    std::shared_ptr<GuildUnionSchema> guildUnion;
    std::shared_ptr<GuildUnionSchema> deleteReversUnion; // the request that went the other way, null for none

    void doSync(ISynchronizer& s) override {
        GuildMsgResult::doSync(s);
        s.sync("union", guildUnion);
        s.sync("deleteReversUnion", deleteReversUnion);
    }
};

// Takes a request back: by those who asked.
class GuildUnionRequestCancel : public NetMsgBase {
public:
    class Result;

    List<uint64_t> unionUids;

    void doSync(ISynchronizer& s) override { s.sync("unionUids", unionUids); }
};

class GuildUnionRequestCancel::Result : public GuildMsgResult {
public:
    using GuildMsgResult::GuildMsgResult;

    List<uint64_t> unionUids;

    void doSync(ISynchronizer& s) override {
        GuildMsgResult::doSync(s);
        s.sync("unionUids", unionUids);
    }
};

// Refuses a request: by those who were asked.
class GuildUnionRequestReject : public NetMsgBase {
public:
    class Result;

    List<uint64_t> unionUids;

    void doSync(ISynchronizer& s) override { s.sync("unionUids", unionUids); }
};

class GuildUnionRequestReject::Result : public GuildMsgResult {
public:
    using GuildMsgResult::GuildMsgResult;

    List<uint64_t> unionUids;

    void doSync(ISynchronizer& s) override {
        GuildMsgResult::doSync(s);
        s.sync("unionUids", unionUids);
    }
};

class GuildUnionDestroy : public NetMsgBase {
public:
    class Result;

    uint64_t unionUid = 0;

    void doSync(ISynchronizer& s) override { s.sync("unionUid", unionUid); }
};

class GuildUnionDestroy::Result : public GuildMsgResult {
public:
    using GuildMsgResult::GuildMsgResult;

    uint64_t unionUid = 0;

    void doSync(ISynchronizer& s) override {
        GuildMsgResult::doSync(s);
        s.sync("unionUid", unionUid);
    }
};

// The Result: the server has cancelled requests. The client does not send the request.
class GuildUnionReuqestAutoCancel : public NetMsgBase {
public:
    class Result;
};

class GuildUnionReuqestAutoCancel::Result : public GuildMsgResult {
public:
    using GuildMsgResult::GuildMsgResult;

    List<uint64_t> unionUids;

    void doSync(ISynchronizer& s) override {
        GuildMsgResult::doSync(s);
        s.sync("unionUids", unionUids);
    }
};

class GuildUnionReuqestInfo : public NetMsgBase {
public:
    class Result;

    List<uint64_t> guildIds;

    void doSync(ISynchronizer& s) override { s.sync("guildIds", guildIds); }
};

class GuildUnionReuqestInfo::Result : public GuildMsgResult {
public:
    using GuildMsgResult::GuildMsgResult;

    List<std::shared_ptr<GuildSchema>> guilds;
    List<int32_t> guildsMemberCounts; // one for each guild

    void doSync(ISynchronizer& s) override {
        GuildMsgResult::doSync(s);
        s.sync("guilds", guilds);
        s.sync("guildsMemberCounts", guildsMemberCounts);
    }
};

// Those of the player's guild.
class GuildUnionList : public NetMsgBase {
public:
    class Result;
};

class GuildUnionList::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    List<std::shared_ptr<GuildUnionSchema>> unions;

    void doSync(ISynchronizer& s) override { s.sync("unions", unions); }
};

} // namespace game::NetMsg
