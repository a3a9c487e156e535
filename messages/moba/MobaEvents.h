#pragma once

#include "battle/params/MobaBattleParam.h"
#include "data/field/kinds/MobaData.h"
#include "messages/base/NetMsgResult.h"

namespace game::NetMsg {

// The team battle with towers. Teams are known by their flags, all others by their entities.

class MobaKillNotify : public NetMsgResult {
public:
    uint64_t killerId = 0;
    uint64_t victimId = 0;
    int32_t scoredTeam = 0;
    int32_t scoredPoint = 0; // to add to the team's score

    void doSync(ISynchronizer& s) override {
        s.sync("killerUserId", killerId);
        s.sync("victimId", victimId);
        s.sync("scoredTeam", scoredTeam);
        s.sync("scoredPoint", scoredPoint);
    }
};

class MobaTowerDestroyNotify : public NetMsgResult {
public:
    uint64_t towerId = 0;
    uint64_t killerId = 0;
    int32_t towerTeamFlag = 0; // whose tower it was
    int32_t scoredTeam = 0;
    int32_t scoredPoint = 0; // to add to the team's score

    void doSync(ISynchronizer& s) override {
        s.sync("towerId", towerId);
        s.sync("killerId", killerId);
        s.sync("towerTeamFlag", towerTeamFlag);
        s.sync("scoredTeam", scoredTeam);
        s.sync("scoredPoint", scoredPoint);
    }
};

class MobaBuffNotify : public NetMsgResult {
public:
    List<uint64_t> targetId; // who gets it
    Maybe<MobaSkillBuffList> buff;

    void doSync(ISynchronizer& s) override {
        s.sync("target", targetId);
        s.sync("buff", buff);
    }
};

// The parameters as they are now, in place of the old ones.
class MobaGameStateChangedNotify : public NetMsgResult {
public:
    std::shared_ptr<MobaBattleParam> param;

    void doSync(ISynchronizer& s) override { s.sync("param", param); }
};

class MobaResultNotify : public NetMsgResult {
public:
    int32_t winTeamFlag = 0;
    std::shared_ptr<MobaBattleParam> param;

    void doSync(ISynchronizer& s) override {
        s.sync("winTeamFlag", winTeamFlag);
        s.sync("param", param);
    }
};

} // namespace game::NetMsg
