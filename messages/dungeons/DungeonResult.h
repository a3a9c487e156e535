#pragma once

#include "messages/base/NetMsgResult.h"
#include "state/rewards/RewardInfo.h"

namespace game::NetMsg {

// How most battles in dungeons end, for everybody who fought there.
class DungeonResult : public NetMsgResult {
public:
    int32_t area = 0;        // the part of the dungeon that is over, by index
    int32_t winTeamFlag = 0; // the side that won
    std::shared_ptr<RewardInfo> reward;
    bool rewardMailSent = false; // the reward comes by mail: the client shows it, but does not apply it

    void doSync(ISynchronizer& s) override {
        s.sync("area", area);
        s.sync("winTeamFlag", winTeamFlag);
        s.sync("reward", reward);
        s.sync("rewardMailSent", rewardMailSent);
    }
};

} // namespace game::NetMsg
