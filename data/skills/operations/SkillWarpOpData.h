#pragma once

#include "core/containers/Maybe.h"
#include "data/skills/MonsterWarpTargetType.h"
#include "data/skills/MonsterWarpType.h"

namespace game {

class CSVCells;
class ISynchronizer;

// The movement that an operation forces on a unit.
class SkillWarpOpData {
public:
    MonsterWarpType warpType = MonsterWarpType::None;
    MonsterWarpTargetType targetType = MonsterWarpTargetType::Target;
    float dist = 0;
    float height = 0;
    float duration = 0; // seconds
    float speed = 0;
    float actionPenaltyDelay = 0; // seconds in which the unit cannot act afterwards

    // 7 cells. Absent without a type.
    bool cells(CSVCells& c);

    bool empty() const { return warpType == MonsterWarpType::None; }

    void sync(ISynchronizer& s);
};

} // namespace game
