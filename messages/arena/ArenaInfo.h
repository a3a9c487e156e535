/*
 * Messages around the arena's ranking: claiming a reward, reading the top ranks and reading past
 * battles. The three requests carry no fields of their own, so nothing in them selects a week or a
 * page. Each reply visits its own fields in doSync, after the fields that all replies share.
 */
#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "records/competition/ArenaHistorySchema.h"
#include "records/competition/RankSchema.h"
#include "state/rewards/RewardInfo.h"

namespace game::NetMsg {

// Takes the week's reward.
class ArenaInfo_ClaimReward : public NetMsgBase {
public:
    class Result;
};

class ArenaInfo_ClaimReward::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    int32_t claimedSeason = 0; // the game week
    // Held by pointer, so a reply can also be without one.
    std::shared_ptr<RewardInfo> reward;

    void doSync(ISynchronizer& s) override {
        s.sync("claimedSeason", claimedSeason);
        s.sync("reward", reward);
    }
};

class ArenaInfo_GetTopRanks : public NetMsgBase {
public:
    class Result;
};

class ArenaInfo_GetTopRanks::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    // Uses the same record as the last rank in the reply to Arena_GetInfo.
    List<std::shared_ptr<RankSchema>> rankInfos;

    void doSync(ISynchronizer& s) override { s.sync("rankInfos", rankInfos); }
};

// The character's own battles, in no certain order.
class ArenaInfo_History : public NetMsgBase {
public:
    class Result;
};

class ArenaInfo_History::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    // Starts as an empty list, so a reply that nobody fills still carries a list without battles.
    List<std::shared_ptr<ArenaHistorySchema>> histories = std::vector<std::shared_ptr<ArenaHistorySchema>>();

    void doSync(ISynchronizer& s) override { s.sync("histories", histories); }
};

} // namespace game::NetMsg
