#pragma once

#include <memory>
#include <string>

#include "core/time/TimeUtil.h"

namespace game {

// Stops the game's clock at a moment and puts this device into a time zone while it lives. Game days begin at
// the device's midnight. Zones are POSIX texts: "KST-9" is nine hours ahead of UTC.
class TestClock {
public:
    explicit TestClock(const DateTimeOffset& now, const std::string& zone = "UTC0");
    ~TestClock();

    void set(const DateTimeOffset& now);

    // A moment by its clock in UTC, and by this device's.
    static DateTimeOffset utc(int32_t year, int32_t month, int32_t day, int32_t hour = 0, int32_t minute = 0,
                              int32_t second = 0);
    static DateTimeOffset local(int32_t year, int32_t month, int32_t day, int32_t hour = 0,
                                int32_t minute = 0, int32_t second = 0);

private:
    class Provider;
    std::shared_ptr<Provider> provider_;
};

} // namespace game
