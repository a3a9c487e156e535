#pragma once

#include "core/containers/Dictionary.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "records/guild/GuildMemberInfo.h"
#include "records/guild/GuildNewsSchema.h"
#include "records/guild/GuildSchema.h"
#include "records/team/DetailTeamInfo.h"
#include "state/guild/GuildHistoryInfo.h"

namespace game::NetMsg {

// Members are named by their team ids.

// A page of the guilds whose names hold a text.
class GuildGetList : public NetMsgBase {
public:
    class Result;

    Text filter;
    int32_t page = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("filter", filter);
        s.sync("page", page);
    }
};

class GuildGetList::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    List<std::shared_ptr<GuildSchema>> guilds;
    List<int32_t> guildMemberNums; // one for each guild

    void doSync(ISynchronizer& s) override {
        s.sync("guilds", guilds);
        s.sync("guildMemberNums", guildMemberNums);
    }
};

// A guild of another game server.
class GlobalGuildGet : public NetMsgBase {
public:
    class Result;

    int32_t serverIndex = 0;
    Text filter; // its name

    void doSync(ISynchronizer& s) override {
        s.sync("serverIndex", serverIndex);
        s.sync("filter", filter);
    }
};

class GlobalGuildGet::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    int32_t serverIndex = 0;
    std::shared_ptr<GuildSchema> guild;

    void doSync(ISynchronizer& s) override {
        s.sync("serverIndex", serverIndex);
        s.sync("guild", guild);
    }
};

// The same between servers.
class G2G_GlobalGuildGet : public NetMsgBase {
public:
    class Result;

    uint32_t sessionIdx = 0; // of the player who asks
    int32_t serverIndex = 0;
    Text filter;

    void doSync(ISynchronizer& s) override {
        s.sync("sessionIdx", sessionIdx);
        s.sync("serverIndex", serverIndex);
        s.sync("filter", filter);
    }
};

class G2G_GlobalGuildGet::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<GuildSchema> guild;

    void doSync(ISynchronizer& s) override { s.sync("guild", guild); }
};

// All about one guild, by its id, or by its name when the id is 0.
class GuildGetBasicInfo : public NetMsgBase {
public:
    class Result;

    uint64_t id = 0;
    Text guildName;

    void doSync(ISynchronizer& s) override {
        s.sync("id", id);
        s.sync("guildName", guildName);
    }
};

class GuildGetBasicInfo::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<GuildSchema> guildInfo;
    Text chatNotice;
    List<std::shared_ptr<GuildMemberInfo>> members;
    List<std::shared_ptr<GuildNewsSchema>> news;
    Maybe<Dictionary<int32_t, int32_t>> inventory; // how many it has of each material
    Text castleOwned;                              // empty for none

    void doSync(ISynchronizer& s) override {
        s.sync("info", guildInfo);
        s.sync("chatNotice", chatNotice);
        s.sync("members", members);
        s.sync("news", news);
        s.sync("inventory", inventory);
        s.sync("castleOwned", castleOwned);
    }
};

class GuildGetMemberInfo : public NetMsgBase {
public:
    class Result;

    uint64_t memberId = 0;

    void doSync(ISynchronizer& s) override { s.sync("memberId", memberId); }
};

class GuildGetMemberInfo::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<DetailTeamInfo> teamInfo;

    void doSync(ISynchronizer& s) override { s.sync("monsterInfo", teamInfo); }
};

// Its past raids.
class GetGuildHistory : public NetMsgBase {
public:
    class Result;

    uint64_t guildId = 0;

    void doSync(ISynchronizer& s) override { s.sync("guildId", guildId); }
};

class GetGuildHistory::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    List<std::shared_ptr<GuildHistoryInfo>> histories;

    void doSync(ISynchronizer& s) override { s.sync("histories", histories); }
};

} // namespace game::NetMsg
