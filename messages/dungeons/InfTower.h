#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "state/rewards/RewardInfo.h"

namespace game::NetMsg {

// The infinite tower.

class InfTower_StartBattle : public NetMsgBase {
public:
    class Result;
};

class InfTower_StartBattle::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

// A stage begins.
class InfTower_StageNotify : public NetMsgResult {
public:
    int32_t stage = 0;
    int32_t wave = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("stage", stage);
        s.sync("wave", wave);
    }
};

// Leaves the tower. There is no reply.
class InfTower_Exit : public NetMsgBase {};

// Never sent: only its Result is.
class InfTower_Result : public NetMsgBase {
public:
    class Result;
};

class InfTower_Result::Result : public NetMsgResult {
public:
    int32_t stageRecord = 0;
    std::shared_ptr<RewardInfo> reward;
    bool rewardMailSent = false; // the reward comes by mail: the client does not apply it

    void doSync(ISynchronizer& s) override {
        s.sync("stageRecord", stageRecord);
        s.sync("reward", reward);
        s.sync("rewardMailSent", rewardMailSent);
    }
};

} // namespace game::NetMsg
