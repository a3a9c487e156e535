#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "records/competition/ArenaTeamSchema.h"
#include "records/competition/RankSchema.h"

namespace game::NetMsg {

// The arena, in which two characters fight for a place in the week's ranking.

class Arena_GetInfo : public NetMsgBase {
public:
    class Result;
};

class Arena_GetInfo::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    uint32_t myRanking = 0;
    std::shared_ptr<RankSchema> lastRank; // of last week, or none

    void doSync(ISynchronizer& s) override {
        s.sync("myRanking", myRanking);
        s.sync("lastRank", lastRank);
    }
};

// Waits for an opponent.
class ArenaQueue_Enqueue : public NetMsgBase {
public:
    class Result;
};

class ArenaQueue_Enqueue::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    uint64_t rosterId = 0; // the entry in the queue
    float estTime = 0;     // the estimated wait

    void doSync(ISynchronizer& s) override {
        s.sync("rosterId", rosterId);
        s.sync("estTime", estTime);
    }
};

class ArenaQueue_Dequeue : public NetMsgBase {
public:
    class Result;
};

class ArenaQueue_Dequeue::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

// A report of a battle. The client sends none.
class Arena_EndBattle : public NetMsgBase {
public:
    class Result;

    int32_t randSeed = 0;
    int32_t winTeam = 0; // a team flag
    float battleTime = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("randSeed", randSeed);
        s.sync("winTeam", winTeam);
        s.sync("battleTime", battleTime);
    }
};

// To both characters.
class Arena_EndBattle::Result : public NetMsgResult {
public:
    int32_t winTeamFlag = 0; // 100 for a draw
    // What each has now. After a draw both keep what they had.
    std::shared_ptr<ArenaTeamSchema> winnerArenaTeam, loserArenaTeam;
    float redTeamDamage = 0;
    float blueTeamDamage = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("winTeamFlag", winTeamFlag);
        s.sync("winnerArenaTeam", winnerArenaTeam);
        s.sync("loserArenaTeam", loserArenaTeam);
        s.sync("redTeamDamage", redTeamDamage);
        s.sync("blueTeamDamage", blueTeamDamage);
    }
};

} // namespace game::NetMsg
