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
    MonsterWarpTargetType targetType = MonsterWarpTargetType::Target; // whom it moves
    // Metres: how far it pushes or dashes, or how near to its goal a pull or teleport ends.
    float dist = 0;
    float height = 0;             // of the jump
    float duration = 0;           // seconds; a pull takes what its speed needs
    float speed = 0;              // as WarpAction::start takes it; a push has its own
    float actionPenaltyDelay = 0; // seconds in which the unit cannot act afterwards

    // 7 cells. Absent without a type.
    bool cells(CSVCells& c);

    bool empty() const { return warpType == MonsterWarpType::None; }

    void sync(ISynchronizer& s);
};

} // namespace game
