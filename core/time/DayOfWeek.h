/*
 * Lists the weekdays from Sunday, the order that PeriodOfDay::Compare sorts by.
 */
#pragma once

#include "core/generic/Enum.h"

namespace game {

GAME_ENUM(DayOfWeek, Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday)

} // namespace game
