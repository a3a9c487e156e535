#pragma once

#include <cstdint>

#include "core/json/JsonMembers.h"

namespace game {

class ISynchronizer;

// By what the servers choose the guilds that they recommend.
class GuildRecommendParameters {
public:
    int32_t createLimit = 2;
    int32_t joinLimit = 3;
    int32_t attendanceLimit = 1;
    int32_t joinBonus = 50;
    int32_t attendanceBonus = 10;
    int32_t raidBonus = 100;
    JSON_MEMBERS(createLimit, joinLimit, attendanceLimit, joinBonus, attendanceBonus, raidBonus)

    void sync(ISynchronizer& s);
};

} // namespace game
