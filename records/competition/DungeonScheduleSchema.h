#pragma once

#include <cstdint>
#include <vector>

namespace game {

// When a dungeon is open on a day of the week.
struct DungeonScheduleSchema {
    int32_t areaId = 0;
    int32_t weekDay = 0; // from Sunday, 0
    std::vector<int32_t> hourlyPlans;
};

} // namespace game
