/*
 * Gives the length of the ticket countdown in seconds and in the ticks of DateTimeOffset.
 */
#pragma once

#include <cstdint>

#include "core/time/DateTimeOffset.h"

namespace game::CastleBattleDefinition {

constexpr int32_t TICKET_COUNTDOWN_TIME = 5; // seconds
constexpr int64_t TICKET_COUNTDOWN_TICKS = TICKET_COUNTDOWN_TIME * DateTimeOffset::ticksPerSecond;

} // namespace game::CastleBattleDefinition
