#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResult.h"
#include "state/rewards/RewardInfo.h"

namespace game::NetMsg {

// Players roll dice for a reward: the highest wins.

class DiceStartNotify : public NetMsgResult {
public:
    uint64_t diceId = 0;
    std::shared_ptr<RewardInfo> reward;
    uint32_t endTime = 0; // USec; until then they may roll

    void doSync(ISynchronizer& s) override {
        s.sync("diceId", diceId);
        s.sync("reward", reward);
        s.sync("endTime", endTime);
    }
};

// The Result tells all who take part.
class DiceRollReq : public NetMsgBase {
public:
    class Result;

    uint64_t diceId = 0;

    void doSync(ISynchronizer& s) override { s.sync("diceId", diceId); }
};

class DiceRollReq::Result : public NetMsgResult {
public:
    uint64_t diceId = 0;
    Text teamName; // who has rolled
    int32_t diceVal = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("diceId", diceId);
        s.sync("teamName", teamName);
        s.sync("diceVal", diceVal);
    }
};

class DiceResultNotify : public NetMsgResult {
public:
    uint64_t diceId = 0;
    uint64_t teamId = 0; // the winner
    std::shared_ptr<RewardInfo> reward;

    void doSync(ISynchronizer& s) override {
        s.sync("diceId", diceId);
        s.sync("teamId", teamId);
        s.sync("reward", reward);
    }
};

} // namespace game::NetMsg
