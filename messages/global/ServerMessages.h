/*
 * Carries the traffic between servers for battles on the global server: waiting lines, the
 * fetching and saving of characters, the life of a dungeon, and results. Most messages go one way
 * and derive straight from NetMsgBase; only G2D_EnterWaitingLine and D2G_GetUserInfo have a nested
 * Result. Each doSync is the one place that lists what travels, so a new member must be added
 * there as well. Battle parameters and character data pass as plain bytes, whose layout is not
 * known here.
 */
#pragma once

#include "core/time/DateTimeOffset.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "records/guild/AvatarGuildSchema.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "state/rewards/RewardInfo.h"

namespace game::NetMsg {

// What servers send each other: G2D from a game server to the global server, D2G the other way, S2S between
// any two. paramBuf holds the parameters of a battle.

// Who the sender is.
class S2S_Serverinfo : public NetMsgBase {
public:
    int32_t serverType = 0;
    int32_t serverIdx = 0;
    int32_t localeType = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("serverType", serverType);
        s.sync("serverIdx", serverIdx);
        s.sync("localeType", localeType);
    }
};

class D2G_GameServerInfo : public NetMsgBase {
public:
    int32_t gameServerIdx = 0;
    int32_t localeType = 0;

    void doSync(ISynchronizer& s) override {
        // The key differs from the member's name, so keep it as it is when the member is renamed.
        s.sync("serverIdx", gameServerIdx);
        s.sync("localeType", localeType);
    }
};

class S2S_GlobalChat : public NetMsgBase {
public:
    List<uint8_t> buf;
    // Has to be set along with buf: it starts at 0, which makes no byte count whatever buf holds.
    // With a buf of 64 bytes and size 12, the other 52 are not part of the message.
    int32_t size = 0; // so many bytes of buf count

    void doSync(ISynchronizer& s) override {
        s.syncbytes("buf", buf);
        s.sync("size", size);
    }
};

// Players on their way into a battle of the global server.

class G2D_EnterWaitingLine : public NetMsgBase {
public:
    class Result;

    uint64_t teamId = 0;
    Text fieldId;

    void doSync(ISynchronizer& s) override {
        s.sync("teamId", teamId);
        s.sync("fieldId", fieldId);
    }
};

class G2D_EnterWaitingLine::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    // Starts at 0, the number that GlobalField_EnterWaitingLine::Result uses for a player who may
    // enter.
    int32_t waitingNum = 0;

    void doSync(ISynchronizer& s) override { s.sync("waitingNum", waitingNum); }
};

// Names the same pair as G2D_EnterWaitingLine, player and field. It has no Result, so the sender
// has no answer to wait for.
class G2D_LeaveWaitingLine : public NetMsgBase {
public:
    uint64_t teamId = 0;
    Text fieldId;

    void doSync(ISynchronizer& s) override {
        s.sync("teamId", teamId);
        s.sync("fieldId", fieldId);
    }
};

class G2D_GlobalDungeonEnter : public NetMsgBase {
public:
    uint64_t teamId = 0;
    Text fieldId;

    void doSync(ISynchronizer& s) override {
        s.sync("teamId", teamId);
        s.sync("fieldId", fieldId);
    }
};

class D2G_GlobalMoba_Enter : public NetMsgBase {
public:
    Text dungeonId;

    void doSync(ISynchronizer& s) override { s.sync("dungeonId", dungeonId); }
};

class D2G_GlobalDungeonLeave : public NetMsgBase {
public:
    uint64_t teamId = 0;

    void doSync(ISynchronizer& s) override { s.sync("teamId", teamId); }
};

class D2G_GlobalDungeonTicketNotify : public NetMsgBase {
public:
    uint64_t teamId = 0;
    int32_t waiting = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("teamId", teamId);
        s.sync("waiting", waiting);
    }
};

// Their state, which lives on the game server.

class D2G_GetUserInfo : public NetMsgBase {
public:
    GAME_NESTED_ENUM(ResultCode, Success, NotInGlobalDungeon)
    class Result;

    uint64_t teamId = 0;

    void doSync(ISynchronizer& s) override { s.sync("teamId", teamId); }
};

// Comes in pieces. The last has no bytes.
class D2G_GetUserInfo::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    // Character data of 40000 bytes goes as pieces of 16384, 16384 and 7232, then a fourth without
    // bytes to end it. doSync does not check the length, so the code that fills teamInfoBuf has to
    // keep to this limit.
    static constexpr int32_t BufLength = 16384; // of a piece, at most

    List<uint8_t> teamInfoBuf;
    // Starts as Success, so a refusal has to set it; otherwise defaults such as userNid 0 would
    // pass for a real answer.
    ResultCode resultCode = ResultCode::Success;
    uint64_t userNid = 0;
    int32_t accountType = 0;
    bool isManager = false;
    uint64_t battleStateId = 0;    // the player's battle on the game server
    uint32_t sourceSessionIdx = 0; // the player's connection there
    std::shared_ptr<GuildJoinStateSchema> guildState;

    // Asks whether the buffer is absent and not how long it is, so a short piece does not end the
    // transfer. The reader collects pieces until this is true.
    bool isDone() const { return teamInfoBuf.absent(); }

    void doSync(ISynchronizer& s) override {
        // The other fields go along with every piece, the closing one included, and not just with
        // the first.
        s.syncbytes("teamInfoBuf", teamInfoBuf);
        s.syncenum("resultCode", resultCode);
        s.sync("userNid", userNid);
        s.sync("accountType", accountType);
        s.sync("isManager", isManager);
        s.sync("battleStateId", battleStateId);
        s.sync("sourceSessionIdx", sourceSessionIdx);
        s.sync("guildState", guildState);
    }
};

// Saves a piece of a character.
class D2G_SaveUserXXX : public NetMsgBase {
public:
    // The receiver needs teamId, queryType and seq to place the bytes, as buf says nothing about
    // itself. In contrast to D2G_GetUserInfo::Result, no method here tells which piece is the
    // last.
    uint64_t teamId = 0;
    int32_t queryType = 0; // what the piece is
    int32_t seq = 0;       // its number
    List<uint8_t> buf;

    void doSync(ISynchronizer& s) override {
        s.sync("teamId", teamId);
        s.sync("queryType", queryType);
        s.sync("seq", seq);
        s.syncbytes("buf", buf);
    }
};

class G2D_DetachUserRequest : public NetMsgBase {
public:
    uint64_t teamId = 0;

    void doSync(ISynchronizer& s) override { s.sync("teamId", teamId); }
};

// A message of its own and not a Result of G2D_DetachUserRequest, so teamId is what ties the two
// together.
class D2G_DetachUserNotify : public NetMsgBase {
public:
    uint64_t teamId = 0;
    uint32_t sessionIdx = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("teamId", teamId);
        s.sync("sessionIdx", sessionIdx);
    }
};

class G2D_AvatarInfos : public NetMsgBase {
public:
    // The entries are pointers, so the type allows null among them.
    List<std::shared_ptr<AvatarGuildSchema>> avts;

    void doSync(ISynchronizer& s) override { s.sync("avts", avts); }
};

// Global dungeons, which run for all, and battles of a room.

class G2D_CreateGlobalDungeon : public NetMsgBase {
public:
    // Only a time stands beside the buffer, so which dungeon to create has to come out of
    // paramBuf. D2G_GlobalDungeonStateNotify, by contrast, spells out field and group.
    DateTimeOffset createTime;
    List<uint8_t> paramBuf;

    void doSync(ISynchronizer& s) override {
        s.sync("createTime", createTime);
        s.syncbytes("paramBuf", paramBuf);
    }
};

class D2G_GlobalDungeonStateNotify : public NetMsgBase {
public:
    Text fieldId;
    int32_t groupIdx = 0; // of global fields
    DateTimeOffset createTime;
    List<uint8_t> paramBuf;

    void doSync(ISynchronizer& s) override {
        s.sync("fieldId", fieldId);
        s.sync("groupIdx", groupIdx);
        s.sync("createTime", createTime);
        s.syncbytes("paramBuf", paramBuf);
    }
};

class G2D_CreateGlobalBattleDungeon : public NetMsgBase {
public:
    // Ties the three room messages together: creation, start and end all carry it, and the end
    // carries nothing else. A receiver must therefore keep by room whatever it still needs at the
    // end.
    uint64_t roomId = 0;
    DateTimeOffset createTime;
    List<uint8_t> paramBuf;

    void doSync(ISynchronizer& s) override {
        s.sync("roomId", roomId);
        s.sync("createTime", createTime);
        s.syncbytes("paramBuf", paramBuf);
    }
};

class D2G_StartGlobalBattleDungeon : public NetMsgBase {
public:
    uint64_t roomId = 0;
    // Sent anew with the start, besides the parameters that came with the creation.
    List<uint8_t> paramBuf;

    void doSync(ISynchronizer& s) override {
        s.sync("roomId", roomId);
        s.syncbytes("paramBuf", paramBuf);
    }
};

class D2G_EndGlobalBattleDungeon : public NetMsgBase {
public:
    uint64_t roomId = 0;

    void doSync(ISynchronizer& s) override { s.sync("roomId", roomId); }
};

// Results.

class D2G_BountyResult : public NetMsgBase {
public:
    int32_t gameServerIdx = 0;
    uint64_t resultTeamID = 0;
    // Unsigned, while totalMemberCount is signed: comparing the two directly turns the count into
    // an unsigned number, so a negative count would become a huge one.
    uint32_t resultPosition = 0; // among so many members
    int32_t totalMemberCount = 0;
    std::shared_ptr<RewardInfo> rewardInfo;

    void doSync(ISynchronizer& s) override {
        s.sync("gameServerIdx", gameServerIdx);
        s.sync("resultTeamID", resultTeamID);
        s.sync("resultPosition", resultPosition);
        s.sync("totalMemberCount", totalMemberCount);
        s.sync("rewardInfo", rewardInfo);
    }
};

// Holds all that GlobalField_BossKilledNotify tells the client, and in addition the reward ids and
// the participants.
class D2G_GlobalFieldBossKilledNotify : public NetMsgBase {
public:
    Text fieldId;
    Text bossType;
    List<std::string> rewardIds;
    int32_t winnerServer = 0;
    uint64_t killerUid = 0;
    Text killerName;
    List<uint64_t> participants; // team ids

    void doSync(ISynchronizer& s) override {
        s.sync("fieldId", fieldId);
        s.sync("bossType", bossType);
        // The key is "reward" although the member is a list named rewardIds; the two names have to
        // be kept apart in a renaming.
        s.sync("reward", rewardIds);
        s.sync("winnerServer", winnerServer);
        s.sync("killerUid", killerUid);
        s.sync("killerName", killerName);
        s.sync("participants", participants);
    }
};

} // namespace game::NetMsg
