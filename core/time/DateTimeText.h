#pragma once

#include <optional>
#include <string_view>

#include "core/time/DateTimeOffset.h"

namespace game {

// From "2024-03-05", "2024/3/5 9:30", "3/5/2024 9:30:15 PM", "2024-03-05T09:30:00.5Z" or
// "2024-03-05 09:30 +09:00", the same on every device. None for any other text. The result is on the given
// clock, which is also the one that a text without an offset means.
std::optional<DateTimeOffset> parseDateTime(std::string_view text, DateTimeKind clock);

} // namespace game
