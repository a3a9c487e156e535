#pragma once

#include "core/math/Vector3.h"
#include "data/skills/MonsterWarpType.h"

namespace game {

class ISynchronizer;
class SkillWarpOpData;

// A movement that an operation forces on a unit.
class WarpInfo {
public:
    MonsterWarpType type = MonsterWarpType::None;
    Vector3 warpPos;    // where it ends
    float height = 0;   // of the jump
    float duration = 0; // seconds
    float speed = 0;
    float actionDelay = 0; // seconds in which the unit cannot act afterwards

    WarpInfo() = default;
    WarpInfo(const SkillWarpOpData& warpOp, const Vector3& warpPos, float height, float duration,
             float speed);

    void sync(ISynchronizer& s);
};

} // namespace game
