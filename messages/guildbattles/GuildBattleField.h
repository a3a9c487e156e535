#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "state/rewards/RewardInfo.h"

namespace game::NetMsg {

class GuildBattleField_GetStatus : public NetMsgBase {
public:
    class Result;

    Text dungeonId;

    void doSync(ISynchronizer& s) override { s.sync("dungeonId", dungeonId); }
};

class GuildBattleField_GetStatus::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    int32_t playerCount = 0;
    int32_t playingCount = 0;
    int32_t waitingCount = 0; // in the queue

    void doSync(ISynchronizer& s) override {
        s.sync("playerCount", playerCount);
        s.sync("playingCount", playingCount);
        s.sync("waitingCount", waitingCount);
    }
};

// Joins the queue.
class GuildBattleField_StartBattle : public NetMsgBase {
public:
    class Result;

    Text dungeonId;

    void doSync(ISynchronizer& s) override { s.sync("dungeonId", dungeonId); }
};

class GuildBattleField_StartBattle::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    static constexpr int32_t NONE = 0;

    int32_t reservationNumber = 0; // the place in the queue

    void doSync(ISynchronizer& s) override { s.sync("reservationNumber", reservationNumber); }
};

// Leaves the queue.
class GuildBattleField_Leave : public NetMsgBase {
public:
    class Result;
};

class GuildBattleField_Leave::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    bool success = false;

    void doSync(ISynchronizer& s) override { s.sync("success", success); }
};

class GuildBattleField_StartingNotify : public NetMsgResult {
public:
    int64_t startTime = 0; // game ticks

    void doSync(ISynchronizer& s) override { s.sync("startTime", startTime); }
};

// The battle is over.
class GuildBattleField_Result : public NetMsgResult {};

class GuildBattleField_SkyLightTowerStateNotify : public NetMsgResult {
public:
    int32_t remainCount = 0; // that the tower still has
    uint64_t towerUid = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("remainCount", remainCount);
        s.sync("towerUid", towerUid);
    }
};

class GuildBattleField_SkyLightTowerRewardNotify : public NetMsgResult {
public:
    std::shared_ptr<RewardInfo> reward;
    uint64_t towerUid = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("reward", reward);
        s.sync("towerUid", towerUid);
    }
};

} // namespace game::NetMsg
