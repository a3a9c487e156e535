#pragma once

#include "data/quests/ContentType.h"
#include "messages/competition/GuildData.h"
#include "messages/competition/UserInfo.h"

namespace game::NetMsg::Competition {

// A room in which players arrange a match of their own.
class CompetitionRoomInfo : public ISyncObjectNullable {
public:
    class GuildInfo;

    uint64_t roomId = 0;
    List<std::shared_ptr<UserInfo>> members; // with the spectators
    std::shared_ptr<UserInfo> master;
    int32_t maxMemberCount = 0; // of each side
    int32_t maxObserverCount = 0;
    ContentType contentType = ContentType::None;
    Text title;
    bool isPublic = false; // everybody finds it in the list
    Text fieldId;
    int64_t time = 0;                     // minutes, for the team battle with towers
    bool isScore = false;                 // a side has won once it reaches the next score
    int32_t scoreSuddenDeath = 0;         // -1 where there is no such score
    std::shared_ptr<GuildData> guildData; // this and the next only between guilds of two game servers
    std::shared_ptr<GuildData> guildData2;

    // Both without the spectators.
    int32_t memberCount() const;
    int32_t totalMaxMemberCount() const { return maxMemberCount * 2; }

    // Whether the sides come from different game servers.
    bool IsInvade() const { return contentType == ContentType::Battle_GlobalMoba; }

    void sync(ISynchronizer& s) override;
};

// Nothing carries it.
class CompetitionRoomInfo::GuildInfo : public ISyncObjectNullable {
public:
    uint64_t guildId = 0;
    Text guildName;
    uint64_t guildMark = 0;

    void sync(ISynchronizer& s) override {
        s.sync("guildId", guildId);
        s.sync("guildName", guildName);
        s.sync("guildMark", guildMark);
    }
};

} // namespace game::NetMsg::Competition
