#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "core/time/DateTimeOffset.h"

// The rules of the resource dungeon.
namespace game::ResourceDungeonDefinition {

inline const std::vector<uint64_t> EMPTY_ID_LIST;

constexpr int32_t PLAYER_CAPACITY = 60;
constexpr int32_t REVIVED_IMMUNE_TIME = 20; // seconds
constexpr int32_t HARVEST_MAX_COUNT = 50;
constexpr int32_t TICKET_COUNTDOWN_TIME = 5; // seconds
constexpr int64_t TICKET_COUNTDOWN_TICKS = TICKET_COUNTDOWN_TIME * DateTimeOffset::ticksPerSecond;

// The alarm of the time that is left, and its default message.
constexpr float ALARM_TIMELEFT_COUNT = 30;
constexpr const char* ALARM_TIMELEFT_MESSAGE = "Alarm_TimeLeft";

constexpr const char* DAILY_RESET_TIME_NAME = "resource_dungeon_daily_reset_time";
constexpr int32_t DAILY_RESET_TIME_HOURS = 0;

// How often one player may harvest in a dungeon.
constexpr int32_t GetAcquisitionMaxCount(std::string_view /*dungeonID*/) {
    return HARVEST_MAX_COUNT;
}

// The key of today's counters: the game day.
int32_t DailyCount();

} // namespace game::ResourceDungeonDefinition
