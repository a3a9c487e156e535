#pragma once

#include "data/states/MonsterStateType.h"
#include "data/states/SkillBuffUnit.h"
#include "messages/base/NetMsgResult.h"

namespace game::NetMsg {

// Buffs that the server gives to a character or takes away.
class SystemBuffNotify : public NetMsgResult {
public:
    bool add = false;                                    // false to take them away
    MonsterStateType stateType = MonsterStateType::None; // the state that has them
    List<SkillBuffUnit> buffs;

    void doSync(ISynchronizer& s) override {
        s.sync("add", add);
        s.syncenum("stateType", stateType);
        s.sync("buffs", buffs);
    }
};

} // namespace game::NetMsg
