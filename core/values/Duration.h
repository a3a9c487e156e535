#pragma once

#include <cstdint>
#include <string_view>

#include "core/containers/Maybe.h"
#include "core/generic/Enum.h"

namespace game {

class ISynchronizer;

// A length of time as a count of units. An absent Maybe<Duration> reads as 0 seconds.
class Duration {
public:
    GAME_NESTED_ENUM(Type, Sec, Min, Hour, Day)

    Type type = Type::Sec;
    uint32_t num = 0;

    // From "90" (seconds), "90s", "5m", "2h" or "3d", in any case. An empty text is no duration; throws
    // FormatException for any other.
    static Maybe<Duration> Parse(std::string_view text);
    static Type ParseType(char letter);

    static uint32_t ToSec(const Duration& duration);
    // When a duration that starts now is over. Both in seconds since 1970-01-01 UTC.
    static uint32_t CalcEndTime(const Duration& duration, uint32_t now) { return now + ToSec(duration); }

    void sync(ISynchronizer& s);

    bool operator==(const Duration&) const = default;
};

} // namespace game
