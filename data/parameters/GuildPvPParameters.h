#pragma once

#include <cstdint>

#include "core/containers/Maybe.h"
#include "core/json/JsonMembers.h"
#include "core/time/DayOfWeek.h"

namespace game {

class ISynchronizer;

// The weekly battle of guild against guild.
class GuildPvPParameters {
public:
    // Seconds.
    float captureFlagDuration = 5;
    float prepareDuration = 15;
    float gameDuration = 300;
    float extentDuration = 30; // by which a battle is extended
    // RewardTable rows.
    Text winner_reward;
    Text draw_reward;
    Text loser_reward;
    int32_t winner_point = 10;
    int32_t draw_point = 2;
    int32_t loser_point = 1;
    int32_t dispRankingCount = 10;
    // Battles take place on that day, from the first hour to the second.
    DayOfWeek dayOfWeek = DayOfWeek::Saturday;
    int32_t startHour = 0;
    int32_t endHour = 0;
    JSON_MEMBERS(captureFlagDuration, prepareDuration, gameDuration, extentDuration, winner_reward,
                 draw_reward, loser_reward, winner_point, draw_point, loser_point, dispRankingCount,
                 dayOfWeek, startHour, endHour)

    void sync(ISynchronizer& s);
};

} // namespace game
