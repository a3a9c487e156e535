#pragma once

#include "battle/simulation/DamageRank.h"
#include "battle/states/MonsterShield.h"
#include "data/combat/DamageInfo.h"
#include "data/states/MonsterStateType.h"
#include "data/states/SkillBuffUnit.h"
#include "messages/base/NetMsgResult.h"
#include "sync/ISynchronizer.h"

namespace game::NetMsg {

// A unit has a new buff or debuff.
class LegacyStateAdded : public NetMsgResult {
public:
    uint64_t monsterUid = 0;
    uint64_t stateUid = 0; // for StateRemoved
    MonsterStateType type = MonsterStateType::None;
    bool isGood = false;
    List<SkillBuffUnit> units; // what it changes
    float keepTime = 0;        // in seconds
    std::shared_ptr<MonsterShield> shield;

    void doSync(ISynchronizer& s) override {
        s.sync("monsterUid", monsterUid);
        s.sync("stateUid", stateUid);
        s.syncenum("type", type);
        s.sync("isGood", isGood);
        s.sync("units", units);
        s.sync("keepTicks", keepTime);
        s.sync("shield", shield);
    }
};

class StateRemoved : public NetMsgResult {
public:
    uint64_t monsterUid = 0;
    List<uint64_t> stateIds;

    void doSync(ISynchronizer& s) override {
        s.sync("monsterUid", monsterUid);
        s.sync("stateIds", stateIds);
    }
};

// One tick of a damage over time.
class DotDamageNotify : public NetMsgResult {
public:
    uint64_t monsterUid = 0;
    uint64_t attackerUid = 0; // may have left the battle: then its level counts
    int32_t attackerLevel = 0;
    std::shared_ptr<DamageInfo> dmgInfo;

    void doSync(ISynchronizer& s) override {
        s.sync("monsterUid", monsterUid);
        s.sync("attackerUid", attackerUid);
        s.sync("attackerLevel", attackerLevel);
        s.sync("dmgInfo", dmgInfo);
    }
};

// Who has dealt the most damage in a battle that ranks it.
class DamageRanking : public NetMsgResult {
public:
    List<std::shared_ptr<DamageRank::Elem>> elems;

    void doSync(ISynchronizer& s) override { s.sync("elems", elems); }
};

} // namespace game::NetMsg
