#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "state/rewards/RewardInfo.h"

namespace game::NetMsg {

class WorldBoss_Enter : public NetMsgBase {
public:
    GAME_NESTED_ENUM(ResultCode, Success, Closed, TimeOver, Level, NotPermission)
    class Result;

    static constexpr int32_t DUNGEON_INDEX_NONE = -1;

    int32_t dungeonIndex = DUNGEON_INDEX_NONE; // which of the boss's times, as its window lists them
    Text dungeonId;                            // of its field

    void doSync(ISynchronizer& s) override {
        s.sync("dungeonIndex", dungeonIndex);
        s.sync("dungeonId", dungeonId);
    }
};

// The client shows a text for each other code than Success, with the member's name as its key.
class WorldBoss_Enter::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    ResultCode resultCode = ResultCode::Success;
    int32_t dungeonIndex = DUNGEON_INDEX_NONE; // this and the next as in the request
    Text dungeonId;

    void doSync(ISynchronizer& s) override {
        s.syncenum("resultCode", resultCode);
        s.sync("dungeonIndex", dungeonIndex);
        s.sync("dungeonId", dungeonId);
    }
};

class WorldBoss_Result : public NetMsgResult {
public:
    int32_t winTeamFlag = 0; // the side that won
    std::shared_ptr<RewardInfo> reward;
    bool rewardMailSent = false; // the reward comes by mail: the client does not apply it

    void doSync(ISynchronizer& s) override {
        s.sync("winTeamFlag", winTeamFlag);
        s.sync("reward", reward);
        s.sync("rewardMailSent", rewardMailSent);
    }
};

} // namespace game::NetMsg
