/*
 * Carries the season side of the showdown: a character's standing, the phase of the season, the
 * weekly reward and the ranking. A request declares a nested Result, which derives from
 * NetMsgResponse and inherits its constructors, while news that nobody asked for derives from
 * NetMsgResult. Where a class has fields, its doSync names each of them once with a text key for
 * the given ISynchronizer. A new field therefore needs its own line in doSync, or it is not part
 * of the message.
 */
#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "messages/guildbattles/GuildPvPSeasonPhase.h"
#include "records/competition/RankSchema.h"
#include "records/competition/ShowDownSingleTeamSchema.h"
#include "state/rewards/RewardInfo.h"

namespace game::NetMsg {

// The battle of everyone against everyone. It is joined through DungeonQueue_Enqueue.

GAME_ENUM(ShowDownSingleSeasonPhase, InBattle, OffSeason)

class ShowDownSingle_GetInfo : public NetMsgBase {
public:
    class Result;
};

class ShowDownSingle_GetInfo::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    bool inBattle = false; // the character is in one now
    uint32_t myRanking = 0;
    int32_t season = 0;
    // The initial value is InBattle, so a phase that nobody has set reads as a running season and
    // not as OffSeason.
    ShowDownSingleSeasonPhase phase = ShowDownSingleSeasonPhase::InBattle; // of the season
    uint32_t phaseEndSec = 0;                                              // USec
    // Starts as null, unlike the plain numbers above, so a reader has to check it before following
    // it.
    std::shared_ptr<ShowDownSingleTeamSchema> showDownSingle;              // the character's week

    void doSync(ISynchronizer& s) override {
        s.sync("inBattle", inBattle);
        s.sync("myRanking", myRanking);
        s.sync("season", season);
        s.syncenum("phase", phase);
        s.sync("phaseEndSec", phaseEndSec);
        s.sync("showDownSingle", showDownSingle);
    }
};

// Another phase begins.
class ShowDownSingleSeasonStateNotify : public NetMsgResult {
public:
    // These three fields repeat those of ShowDownSingle_GetInfo::Result with the same types and
    // keys, so a receiver can replace what it holds without asking again.
    int32_t season = 0;
    ShowDownSingleSeasonPhase phase = ShowDownSingleSeasonPhase::InBattle;
    uint32_t phaseEndSec = 0; // USec

    void doSync(ISynchronizer& s) override {
        s.sync("season", season);
        s.syncenum("phase", phase);
        s.sync("phaseEndSec", phaseEndSec);
    }
};

// The client does not use it.
class ShowDownSingleStateNotify : public NetMsgResult {
public:
    int32_t season = 0;
    // This is the phase type of the guild battles, not ShowDownSingleSeasonPhase as in the
    // notification above. The two are separate types and should not be mixed.
    GuildPvPSeasonPhase phase = GuildPvPSeasonPhase::InBattle;
    uint32_t phaseEndSec = 0; // USec

    void doSync(ISynchronizer& s) override {
        s.sync("season", season);
        s.syncenum("phase", phase);
        s.sync("phaseEndSec", phaseEndSec);
    }
};

// Takes the week's reward.
class ShowDownSingle_ClaimReward : public NetMsgBase {
public:
    class Result;
};

class ShowDownSingle_ClaimReward::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    // The same kind of record has the key "showDownSingle" in ShowDownSingle_GetInfo::Result but
    // "showDown" here, so code that looks fields up by key cannot treat the two replies alike.
    std::shared_ptr<ShowDownSingleTeamSchema> showDown; // the character's week from now on
    std::shared_ptr<RewardInfo> reward;

    void doSync(ISynchronizer& s) override {
        s.sync("showDown", showDown);
        s.sync("reward", reward);
    }
};

// The request has no fields, so the sender cannot ask for a page or a range of the ranking.
class GetShowDownSingleRanking : public NetMsgBase {
public:
    class Result;
};

class GetShowDownSingleRanking::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    List<std::shared_ptr<RankSchema>> rankings;

    void doSync(ISynchronizer& s) override { s.sync("rankings", rankings); }
};

} // namespace game::NetMsg
