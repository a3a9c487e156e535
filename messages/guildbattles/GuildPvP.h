#pragma once

#include "battle/params/GuildPvPBattleParam.h"
#include "core/math/Vector3.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "messages/guildbattles/GuildPvPRankingInfo.h"
#include "messages/guildbattles/GuildPvPSeasonPhase.h"
#include "state/rewards/RewardInfo.h"

namespace game::NetMsg {

class GuildPvP_TestBattle : public NetMsgBase {
public:
    class Result;

    Text dungeonId;
    int32_t difficulty = 0;

    static std::string makeQueueId(std::string_view fieldId, int32_t difficulty) {
        return format("bossdungeon.queue.{0}.{1}", fieldId, difficulty);
    }

    void doSync(ISynchronizer& s) override {
        s.sync("dungeonId", dungeonId);
        s.sync("difficulty", difficulty);
    }
};

class GuildPvP_TestBattle::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    uint64_t rosterId = 0;
    float estTime = 0; // seconds until it starts

    void doSync(ISynchronizer& s) override {
        s.sync("rosterId", rosterId);
        s.sync("estTime", estTime);
    }
};

// The client does not send it.
class GuildPvPQueue_Dequeue : public NetMsgBase {
public:
    class Result;
};

class GuildPvPQueue_Dequeue::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

class GuildPvPBattle_StateNotify : public NetMsgResult {
public:
    GAME_NESTED_ENUM(EventType, None, BattleStarted, FlagCaptured, FlagDropped, Scored, BattleEnded,
                     AddSpawnBuff)

    EventType evt = EventType::None;
    uint64_t teamId = 0; // the character concerned; at the end one of the winners, 0 for a draw
    uint64_t flagId = 0;
    Vector3 flagPos;                            // after a drop or a score
    std::shared_ptr<GuildPvPBattleParam> param; // after the event

    void doSync(ISynchronizer& s) override {
        s.syncenum("evt", evt);
        s.sync("teamId", teamId);
        s.sync("flagId", flagId);
        s.sync("flagPos", flagPos);
        s.sync("param", param);
    }
};

class GuildPvPBattle_Result : public NetMsgResult {
public:
    int32_t winTeamFlag = 0;
    std::shared_ptr<RewardInfo> reward;
    bool rewardMailSent = false; // the reward waits in the mail
    uint64_t roomId = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("winTeamFlag", winTeamFlag);
        s.sync("reward", reward);
        s.sync("rewardMailSent", rewardMailSent);
        s.sync("roomId", roomId);
    }
};

class GuildPvPStateNotify : public NetMsgResult {
public:
    int32_t season = 0;
    GuildPvPSeasonPhase phase = GuildPvPSeasonPhase::InBattle;
    uint32_t phaseEndSec = 0; // USec

    void doSync(ISynchronizer& s) override {
        s.sync("season", season);
        s.syncenum("phase", phase);
        s.sync("phaseEndSec", phaseEndSec);
    }
};

class GetGuildPvPRanking : public NetMsgBase {
public:
    class Result;
};

class GetGuildPvPRanking::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    int32_t season = 0;
    GuildPvPSeasonPhase phase = GuildPvPSeasonPhase::InBattle;
    uint32_t phaseEndSec = 0; // USec
    List<std::shared_ptr<GuildPvPRankingInfo>> rankings;
    int32_t myGuildPoint = 0;
    int32_t myGuildPvPWin = 0;
    int32_t myGuildPvPLose = 0;
    int32_t myGuildPvPDraw = 0;
    uint32_t myGuildRank = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("season", season);
        s.syncenum("phase", phase);
        s.sync("phaseEndSec", phaseEndSec);
        s.sync("rankings", rankings);
        s.sync("myGuildPoint", myGuildPoint);
        s.sync("myGuildPvPWin", myGuildPvPWin);
        s.sync("myGuildPvPLose", myGuildPvPLose);
        s.sync("myGuildPvPDraw", myGuildPvPDraw);
        s.sync("myGuildRank", myGuildRank);
    }
};

class ReceiveGuildPvPRankingReward : public NetMsgBase {
public:
    GAME_NESTED_ENUM(ResultCode, Success, InvalidRequest, AlreadyClaimed, NotGuildMember, NotPlayed, NoReward,
                     InventoryFull, JoinedAfterSeason)
    class Result;
};

class ReceiveGuildPvPRankingReward::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    int32_t receivedSeason = 0;
    std::shared_ptr<RewardInfo> reward;

    void doSync(ISynchronizer& s) override {
        s.sync("receivedSeason", receivedSeason);
        s.sync("reward", reward);
    }
};

} // namespace game::NetMsg
