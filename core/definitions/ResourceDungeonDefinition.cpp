/*
 * Takes the key of the daily counters from the game day of TimeUtil.
 */
#include "core/definitions/ResourceDungeonDefinition.h"

#include "core/time/TimeUtil.h"

namespace game::ResourceDungeonDefinition {

int32_t DailyCount() {
    return TimeUtil::getGameDay();
}

} // namespace game::ResourceDungeonDefinition
