/*
 * Holds the exchange for the showdown with bounties in one header: the season, the queue and the
 * news of a running battle. A request is answered by its nested Result, which is built on
 * NetMsgResponse, while phase changes and battle events are NetMsgResult types that come without a
 * request. Joining the queue or asking for a test battle brings back an entry id and an expected
 * wait. The battle messages then name characters by team id. The keys in doSync are part of the
 * message format, so both ends have to agree on them.
 */
#pragma once

#include "battle/params/ShowDownSingleBountyBattleParam.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "messages/guildbattles/GuildPvPSeasonPhase.h"
#include "records/competition/RankSchema.h"
#include "state/rewards/RewardInfo.h"

namespace game::NetMsg {

// The same for the showdown with bounties. The client uses only what happens in battle.

class ShowDownSingleBounty_GetInfo : public NetMsgBase {
public:
    class Result;
};

// Unlike ShowDownSingle_GetInfo::Result, this reply carries neither the season nor its phase. Here
// they come in ShowDownSingleBountyStateNotify.
class ShowDownSingleBounty_GetInfo::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    bool inBattle = false; // the character is in one now
    uint32_t myRanking = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("inBattle", inBattle);
        s.sync("myRanking", myRanking);
    }
};

// Another phase of the season begins.
class ShowDownSingleBountyStateNotify : public NetMsgResult {
public:
    int32_t season = 0;
    // The type is shared with the guild battles, so a change to that enum changes this message
    // too.
    GuildPvPSeasonPhase phase = GuildPvPSeasonPhase::InBattle;
    uint32_t phaseEndSec = 0; // USec

    void doSync(ISynchronizer& s) override {
        s.sync("season", season);
        s.syncenum("phase", phase);
        s.sync("phaseEndSec", phaseEndSec);
    }
};

// Takes the week's reward.
class ShowDownSingleBounty_ClaimReward : public NetMsgBase {
public:
    class Result;
};

class ShowDownSingleBounty_ClaimReward::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    // Null until it is set. The character's updated week does not come along, as it does in
    // ShowDownSingle_ClaimReward::Result.
    std::shared_ptr<RewardInfo> reward;

    void doSync(ISynchronizer& s) override { s.sync("reward", reward); }
};

class GetShowDownSingleBountyRanking : public NetMsgBase {
public:
    class Result;
};

class GetShowDownSingleBountyRanking::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    List<std::shared_ptr<RankSchema>> rankings;

    void doSync(ISynchronizer& s) override { s.sync("rankings", rankings); }
};

// Something happens in the battle.
class ShowDownSingleBounty_StateNotify : public NetMsgResult {
public:
    // A type of its own, although ShowDownSingle_StateNotify has an enum with the same entries. An
    // event added to one is not added to the other.
    GAME_NESTED_ENUM(EventType, None, BattleStarted, DropBox, Storm)

    EventType evt = EventType::None;
    // Zero marks nobody, here and in killerId, so test for it before looking up a character.
    uint64_t teamId = 0;                                    // whom it concerns, or 0
    uint64_t killerId = 0;                                  // who killed that character, or 0
    std::shared_ptr<ShowDownSingleBountyBattleParam> param; // as it is now

    void doSync(ISynchronizer& s) override {
        s.syncenum("evt", evt);
        s.sync("teamId", teamId);
        s.sync("killerId", killerId);
        s.sync("param", param);
    }
};

// The storm hurts a character.
class ShowDownSingleBounty_StormDamage : public NetMsgResult {
public:
    uint64_t teamId = 0;
    float damage = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("teamId", teamId);
        s.sync("damage", damage);
    }
};

// A character's place is decided.
class ShowDownSingleBounty_Result : public NetMsgResult {
public:
    // The character is named by id here, while ShowDownSingle_Result leaves that to the record it
    // carries. The killer, the rating and the season are not sent either.
    uint64_t resultTeamID = 0; // whose
    uint32_t position = 0;
    std::shared_ptr<RewardInfo> reward;

    void doSync(ISynchronizer& s) override {
        s.sync("resultTeamID", resultTeamID);
        s.sync("position", position);
        s.sync("reward", reward);
    }
};

// Carries no fields, so it chooses neither a dungeon nor a difficulty, in contrast to
// ShowDownSingleBounty_TestBattle.
class ShowDownSingleBounty_Enqueue : public NetMsgBase {
public:
    class Result;
};

class ShowDownSingleBounty_Enqueue::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    uint64_t rosterId = 0; // the entry in the queue
    float estTime = 0;     // the estimated wait

    void doSync(ISynchronizer& s) override {
        s.sync("rosterId", rosterId);
        s.sync("estTime", estTime);
    }
};

// Does not repeat the rosterId that the enqueue returned, so the message itself does not say which
// entry is meant.
class ShowDownSingleBounty_Dequeue : public NetMsgBase {
public:
    class Result;
};

// Brings nothing beyond what NetMsgResponse carries. A field added here would need a doSync as
// well.
class ShowDownSingleBounty_Dequeue::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

class ShowDownSingleBounty_TestBattle : public NetMsgBase {
public:
    class Result;

    Text dungeonId; // of its field
    int32_t difficulty = 0;

    // Static, so an id can be built without a message at hand. It takes a field id while the
    // message carries a dungeon id, and the class does not convert one into the other.
    static std::string makeQueueId(std::string_view fieldId, int32_t difficulty);

    void doSync(ISynchronizer& s) override {
        s.sync("dungeonId", dungeonId);
        s.sync("difficulty", difficulty);
    }
};

class ShowDownSingleBounty_TestBattle::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    uint64_t rosterId = 0; // as for ShowDownSingleBounty_Enqueue
    float estTime = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("rosterId", rosterId);
        s.sync("estTime", estTime);
    }
};

} // namespace game::NetMsg
