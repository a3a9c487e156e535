#pragma once

#include <cstdint>

#include "battle/entities/EntityType.h"
#include "core/definitions/MonsterTeamFlagType.h"
#include "records/units/MonsterType.h"

namespace game::MonsterTypeUtil {

// Everybody in the field sees gates and those who only watch, whoever is near sees all others.
constexpr EntitySyncRange GetSyncRange(MonsterType type, int32_t teamFlag) {
    const bool global = teamFlag == MonsterTeamFlagType::Observer || type == MonsterType::Gate;
    return global ? EntitySyncRange::Global : EntitySyncRange::Near;
}

} // namespace game::MonsterTypeUtil
