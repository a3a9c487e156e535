/*
 * Asks for one ranking and brings back the character's own place and points along with the top
 * entries. The Result syncs no rankType of its own, so whoever reads it has to know which ranking
 * was asked for.
 */
#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "records/competition/RankSchema.h"

namespace game::NetMsg {

// What characters are ranked by.
GAME_ENUM(RankType, Level, BattlePower, InfTower, Arena, ShowDownSingle, JobLevel)

class Rank_GetInfo : public NetMsgBase {
public:
    class Result;

    RankType rankType = RankType::Level;

    // The key is not the field's name. Renaming the field must leave the key as it is.
    void doSync(ISynchronizer& s) override { s.syncenum("rankSid", rankType); }
};

class Rank_GetInfo::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    uint32_t myRanking = 0; // the character's own, and its points next
    float myRankPoint = 0;
    List<std::shared_ptr<RankSchema>> topRanks;

    void doSync(ISynchronizer& s) override {
        s.sync("myRanking", myRanking);
        s.sync("myRankPoint", myRankPoint);
        s.sync("topRanks", topRanks);
    }
};

} // namespace game::NetMsg
