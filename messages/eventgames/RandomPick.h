#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"

namespace game::NetMsg {

// A game of cards: enter, prepare, play, and take the reward of the card that was picked.

class RandomPickTicketInfo : public NetMsgBase {
public:
    class Result;

    uint64_t eventId = 0;

    void doSync(ISynchronizer& s) override { s.sync("eventId", eventId); }
};

class RandomPickTicketInfo::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    bool IsRewardRemain = false;
    int32_t chrPlayCount = 0;
    int32_t remainTickets = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("IsRewardRemain", IsRewardRemain);
        s.sync("chrPlayCount", chrPlayCount);
        s.sync("remainTickets", remainTickets);
    }
};

// Costs a ticket.
class RandomPickEnter : public NetMsgBase {
public:
    class Result;

    uint64_t eventId = 0;

    void doSync(ISynchronizer& s) override { s.sync("eventId", eventId); }
};

class RandomPickEnter::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    bool result = false;                // the player may enter
    bool isReachedMaxPlayCount = false; // counts before result

    void doSync(ISynchronizer& s) override {
        s.sync("result", result);
        s.sync("isReachedMaxPlayCount", isReachedMaxPlayCount);
    }
};

class RandomPickPrepare : public NetMsgBase {
public:
    class Result;

    uint64_t eventId = 0;

    void doSync(ISynchronizer& s) override { s.sync("eventId", eventId); }
};

class RandomPickPrepare::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    int32_t doubleChanceCount = 0; // so many draws count double
    int32_t requiredCardCount = 0; // cards on the table

    void doSync(ISynchronizer& s) override {
        s.sync("doubleChanceCount", doubleChanceCount);
        s.sync("requiredCardCount", requiredCardCount);
    }
};

class RandomPickPlay : public NetMsgBase {
public:
    class Result;

    uint64_t eventId = 0;
    int32_t selectedIdx = 0; // of the card

    void doSync(ISynchronizer& s) override {
        s.sync("eventId", eventId);
        s.sync("selectedIdx", selectedIdx);
    }
};

class RandomPickPlay::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    List<int32_t> shuffledIndice; // the new order of the cards

    void doSync(ISynchronizer& s) override { s.sync("shuffledIndice", shuffledIndice); }
};

class RandomPickReward : public NetMsgBase {
public:
    class Result;

    uint64_t eventId = 0;
    int32_t selectedIdx = 0; // of the card

    void doSync(ISynchronizer& s) override {
        s.sync("eventId", eventId);
        s.sync("selectedIdx", selectedIdx);
    }
};

class RandomPickReward::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    int32_t rewardId = 0; // an ItemType
    bool result = false;  // false when the card wins nothing
    int32_t rewardAmount = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("rewardId", rewardId);
        s.sync("result", result);
        s.sync("rewardAmount", rewardAmount);
    }
};

} // namespace game::NetMsg
