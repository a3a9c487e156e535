#pragma once

#include "data/states/MonsterStateEventType.h"
#include "data/states/MonsterStateType.h"
#include "data/states/ShieldType.h"
#include "data/states/SkillBuffUnit.h"

namespace game {

// The state that an operation puts on a target: a buff, a debuff or a shield.
class SkillAbnormalStateOpData {
public:
    MonsterStateType abnormalStateType2 = MonsterStateType::NoState;
    float successChance = 0; // from 0 to 1
    MonsterStateEventType eventType = MonsterStateEventType::None;
    float keepTime = 0;     // seconds
    int32_t eventCount = 0; // how many of these events it lasts. No cell has it
    ShieldType shieldType = ShieldType::All;
    Maybe<Amount> shieldAmount;
    bool isGood = false; // a buff
    // What befalls the attacker of whoever has the state, and for how many seconds.
    MonsterStateType onBeAttackedStateType = MonsterStateType::None;
    float onBeAttackedStateDuration = 0;
    List<SkillBuffUnit> units;

    // 13 cells, in an order of their own. Absent without a state.
    bool cells(CSVCells& c);

    bool empty() const { return abnormalStateType2 == MonsterStateType::NoState; }
    // Whether it does nothing to its holder.
    bool isEmptyEffect() const;

    void sync(ISynchronizer& s);
};

} // namespace game
