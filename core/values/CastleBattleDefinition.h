#pragma once

#include <cstdint>

namespace game::CastleBattleDefinition {

constexpr int32_t TICKET_COUNTDOWN_TIME = 5; // seconds
constexpr int64_t TICKET_COUNTDOWN_TICKS = TICKET_COUNTDOWN_TIME * int64_t{10'000'000};

} // namespace game::CastleBattleDefinition
