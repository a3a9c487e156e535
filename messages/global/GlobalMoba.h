#pragma once

#include "messages/base/NetMsgResult.h"

namespace game::NetMsg {

// The team battle with towers between game servers.

class GlobalMobaTowerDestroyNotify : public NetMsgResult {
public:
    uint64_t towerId = 0;
    uint64_t killerId = 0;
    int32_t towerTeamFlag = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("towerId", towerId);
        s.sync("killerId", killerId);
        s.sync("towerTeamFlag", towerTeamFlag);
    }
};

class GlobalMobaKillNotify : public NetMsgResult {
public:
    uint64_t killerId = 0;
    uint64_t victimId = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("killerUserId", killerId);
        s.sync("victimId", victimId);
    }
};

// The HP of both main towers, -1 as long as they are unknown.
class GlobalMobaMainSyncNotify : public NetMsgResult {
public:
    float curRedMainTowerHP = -1;
    float maxRedMainTowerHP = -1;
    float curBlueMainTowerHP = -1;
    float maxBlueMainTowerHP = -1;

    void doSync(ISynchronizer& s) override {
        s.sync("curRedMainTowerHP", curRedMainTowerHP);
        s.sync("maxRedMainTowerHP", maxRedMainTowerHP);
        s.sync("curBlueMainTowerHP", curBlueMainTowerHP);
        s.sync("maxBlueMainTowerHP", maxBlueMainTowerHP);
    }
};

} // namespace game::NetMsg
