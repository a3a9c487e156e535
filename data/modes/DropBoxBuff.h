#pragma once

#include <vector>

#include "core/containers/Maybe.h"
#include "core/json/JsonMembers.h"
#include "data/states/MonsterStateType.h"
#include "data/states/SkillBuffUnit.h"

namespace game {

// What a drop box does to the player who opens it, for a while.
class DropBoxBuff {
public:
    MonsterStateType stateType = MonsterStateType::None; // as which it shows
    List<SkillBuffUnit> units;
    float duration = 0; // seconds
    JSON_MEMBERS(stateType, units, duration)

    void sync(ISynchronizer& s);
};

} // namespace game
