/*
 * Messages of a board game that runs as an event: one request rolls the dice, another takes the
 * reward of the square reached, and a third is for tests. Each request carries just the event's
 * id, and what came of it travels back in the nested Result.
 */
#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "state/rewards/RewardInfo.h"

namespace game::NetMsg {

class EventGameZozeZizaraRollDice : public NetMsgBase {
public:
    class Result;

    uint64_t eventId = 0;

    // The number rolled comes back in the Result, so the request has no field for it.
    void doSync(ISynchronizer& s) override { s.sync("eventId", eventId); }
};

class EventGameZozeZizaraRollDice::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    int32_t diceNum = 0;

    void doSync(ISynchronizer& s) override { s.sync("diceNum", diceNum); }
};

// Takes the reward of the square that was reached.
class EventGameZozeZizaraRewardReceived : public NetMsgBase {
public:
    class Result;

    // The square is not named here, so whoever handles the request has to know the player's
    // position already.
    uint64_t eventId = 0;

    void doSync(ISynchronizer& s) override { s.sync("eventId", eventId); }
};

class EventGameZozeZizaraRewardReceived::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    int32_t leftMoveCount = 0; // squares still to go

    void doSync(ISynchronizer& s) override { s.sync("rewardInfoList", leftMoveCount); }
};

// The client does not send it.
class EventGameTest : public NetMsgBase {
public:
    class Result;

    uint64_t eventId = 0;

    void doSync(ISynchronizer& s) override { s.sync("eventId", eventId); }
};

class EventGameTest::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    int32_t newstep = 0;
    // Null until it is set, so check it before use.
    std::shared_ptr<RewardInfo> reward;
    int32_t progress = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("newstep", newstep);
        s.sync("reward", reward);
        s.sync("progress", progress);
    }
};

} // namespace game::NetMsg
