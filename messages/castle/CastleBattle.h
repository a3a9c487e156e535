/*
 * Carries a castle battle between client and server: joining the queue and leaving it again,
 * notices of its start and its events, and the final result. Each message with fields writes and
 * reads them through one doSync(), so both directions share the same names and order.
 */
#pragma once

#include "battle/params/CastleBattleParam.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"

namespace game::NetMsg {

// Joins the queue.
class CastleBattle_Enter : public NetMsgBase {
public:
    class Result;

    Text castleId;

    void doSync(ISynchronizer& s) override { s.sync("castleId", castleId); }
};

class CastleBattle_Enter::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    // Equals the default of reservationNumber, so a reply in which no place was set compares equal
    // to it.
    static constexpr int32_t NONE = 0;

    int32_t reservationNumber = 0; // the place in the queue

    void doSync(ISynchronizer& s) override { s.sync("reservationNumber", reservationNumber); }
};

// One message serves all events: evt has to be read first, as it decides what the arguments mean.
class CastleBattle_StateNotify : public NetMsgResult {
public:
    GAME_NESTED_ENUM(EventType, None, BattleCreated, BattleStarted, TowerBuildStarted, TowerBuildFailed,
                     TowerBuildCompleted, TowerDestroyed, PlayerDied, BattleEnded)

    EventType evt = EventType::None;
    uint64_t evtArg = 0;                      // the uid of the tower, or of the killer
    uint64_t evtArg02 = 0;                    // the uid of the victim
    int32_t teamFlag = 0;                     // the guild that it is about
    // A shared pointer that starts out null, so check it before use.
    std::shared_ptr<CastleBattleParam> param; // after the event

    void doSync(ISynchronizer& s) override {
        s.syncenum("evt", evt);
        s.sync("evtArg", evtArg);
        s.sync("evtArg02", evtArg02);
        s.sync("teamFlag", teamFlag);
        s.sync("param", param);
    }
};

class CastleBattle_Result : public NetMsgResult {
public:
    Text castleId;
    uint64_t winnerGuild = 0;
    uint32_t endTime = 0; // USec

    void doSync(ISynchronizer& s) override {
        s.sync("castleId", castleId);
        s.sync("winnerGuild", winnerGuild);
        s.sync("endTime", endTime);
    }
};

class CastleBattle_StartingNotify : public NetMsgResult {
public:
    // Not in the unit of endTime in CastleBattle_Result, which is USec; convert before comparing
    // the two.
    int64_t startTime = 0; // game ticks

    void doSync(ISynchronizer& s) override { s.sync("startTime", startTime); }
};

// Leaves the queue.
class CastleBattle_leave : public NetMsgBase {
public:
    // The request itself has no fields; its type says it all.
    class Result;
};

class CastleBattle_leave::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    // Stays false unless the sender sets it.
    bool success = false;

    void doSync(ISynchronizer& s) override { s.sync("success", success); }
};

} // namespace game::NetMsg
