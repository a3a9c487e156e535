#pragma once

#include "core/containers/Maybe.h"
#include "core/json/JsonMembers.h"
#include "data/states/MonsterStateType.h"
#include "data/states/SkillBuffUnit.h"
#include "sync/ISynchronizer.h"

namespace game {

// What a drop box gives to the one who opens it.
class DropBoxBuff {
public:
    MonsterStateType stateType = MonsterStateType::None;
    List<SkillBuffUnit> units;
    float duration = 0; // seconds
    JSON_MEMBERS(stateType, units, duration)

    void sync(ISynchronizer& s) {
        s.syncenum("stateType", stateType);
        s.sync("units", units);
        s.sync("duration", duration);
    }
};

} // namespace game
