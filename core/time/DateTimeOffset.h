#pragma once

#include <cstdint>

namespace game {

// An instant as the clock of some place shows it. Two of them are equal when they are the same instant.
struct DateTimeOffset {
    int64_t ticks = 0;         // of 100 ns, since 0001-01-01 00:00 on that clock
    int32_t offsetMinutes = 0; // what that clock is ahead of UTC

    int64_t utcTicks() const { return ticks - offsetMinutes * int64_t{600'000'000}; }

    bool operator==(const DateTimeOffset& other) const { return utcTicks() == other.utcTicks(); }
};

} // namespace game
