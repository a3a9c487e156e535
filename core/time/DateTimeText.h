#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

namespace game {

// A date and time as a text gives them.
struct DateTimeText {
    int64_t ticks = 0; // of 100 ns, since 0001-01-01 00:00 on the clock that the text means
    std::optional<int32_t> offsetMinutes; // what that clock is ahead of UTC, when the text tells
};

// From "2024-03-05", "2024/3/5 9:30", "3/5/2024 9:30:15 PM", "2024-03-05T09:30:00.5Z" or
// "2024-03-05 09:30 +09:00", the same on every device. None for any other text.
std::optional<DateTimeText> parseDateTime(std::string_view text);

} // namespace game
