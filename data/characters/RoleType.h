#pragma once

#include "core/generic/Enum.h"

namespace game {

// The part that a monster plays in a fight.
GAME_ENUM(RoleType, None = -1)

namespace MonsterRoleTypeUtil {

// None is a requirement that all meet.
constexpr bool isCompatible(RoleType classType, RoleType reqClassType) {
    return reqClassType == RoleType::None || classType == reqClassType;
}

} // namespace MonsterRoleTypeUtil

} // namespace game
