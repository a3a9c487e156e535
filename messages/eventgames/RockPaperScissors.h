#pragma once

#include "data/store/BuyItemResultType.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "state/rewards/RewardInfo.h"

namespace game::NetMsg {

GAME_ENUM(RSPSelectType, None, Scissor, Rock, Paper)

// Plays rock, paper, scissors for a price.
class Minigame_RSP : public NetMsgBase {
public:
    GAME_NESTED_ENUM(MiniGameResultType, Lose = -1, Draw, Win)
    class Result;

    RSPSelectType playerPick = RSPSelectType::None;
    uint64_t eventId = 0;

    void doSync(ISynchronizer& s) override {
        s.syncenum("playerPick", playerPick);
        s.sync("eventId", eventId);
    }
};

class Minigame_RSP::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    RSPSelectType npcPick = RSPSelectType::None;
    BuyItemResultType payResult = BuyItemResultType::Ok;      // without Ok nobody has played
    MiniGameResultType gameResult = MiniGameResultType::Draw; // for the player
    int32_t tryCount = 0;                                     // of the character, with this one

    void doSync(ISynchronizer& s) override {
        s.syncenum("npcPick", npcPick);
        s.syncenum("payResult", payResult);
        s.syncenum("result", gameResult);
        s.sync("tryCount", tryCount);
    }
};

// Takes the reward after a game that was won.
class Minigame_RSP_GetReward : public NetMsgBase {
public:
    class Result;

    uint64_t eventId = 0;

    void doSync(ISynchronizer& s) override { s.sync("eventId", eventId); }
};

class Minigame_RSP_GetReward::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<RewardInfo> reward;

    void doSync(ISynchronizer& s) override { s.sync("reward", reward); }
};

} // namespace game::NetMsg
