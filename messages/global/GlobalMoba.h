#pragma once

#include "battle/params/GlobalMobaBattleParam.h"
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

// The match is over, and these are its last parameters.
class GlobalMobaResultNotify : public NetMsgResult {
public:
    int32_t winTeamFlag = 0;
    std::shared_ptr<GlobalMobaBattleParam> param;

    void doSync(ISynchronizer& s) override {
        s.sync("winTeamFlag", winTeamFlag);
        s.sync("param", param);
    }
};

// The parameters as they are now, for GlobalMobaBattleParam::CopyFrom.
class GlobalMobaChangedNotify : public NetMsgResult {
public:
    std::shared_ptr<GlobalMobaBattleParam> param;

    void doSync(ISynchronizer& s) override { s.sync("param", param); }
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
