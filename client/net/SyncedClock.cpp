/*
 * Derives the present from the server's tick at the last Init and the real time that has passed
 * since. Init fixes both ends of that sum, and setRealTime then moves the present on.
 */
#include "client/net/SyncedClock.h"

#include <cmath>

namespace game {

const std::shared_ptr<SyncedClock>& SyncedClock::instance() {
    static const auto clock = std::make_shared<SyncedClock>();
    return clock;
}

void SyncedClock::Init(int64_t serverTick, int64_t testTick) {
    serverTime_ = serverTick;
    checkedRealTime_ = realTime_;
    now_ = serverTick;
    testTick_ = testTick;
}

void SyncedClock::setRealTime(double seconds) {
    realTime_ = seconds;
    constexpr int64_t ticksPerMillisecond = 10'000;
    // Whole milliseconds only: 0.0164 seconds after Init round to 16, which adds 160,000 ticks.
    now_ = serverTime_ + std::llround((realTime_ - checkedRealTime_) * 1000) * ticksPerMillisecond;
}

} // namespace game
