#pragma once

#include <chrono>
#include <functional>

#include "core/log/PerfCounter.h"

namespace game {

// Watches for slow periods, each measured on its own: when a section directly below the root took at least
// `peekSec` seconds, the callback gets the results of the whole period.
class PerfStrategyPeakDetect : public IPerfStrategy {
public:
    using Callback = std::function<void(PerfCounter::Section& root)>;

    PerfStrategyPeakDetect(float peekSec, Callback onPeakDetected);

    bool IsActive() const override { return true; }
    void OnUpdate(PerfCounter::Section& root) override;

private:
    int64_t peakLimitInMs_;
    Callback onPeakDetected_;
};

// Measures for some seconds from now on and keeps the results.
class PerfStrategyTime : public IPerfStrategy {
public:
    explicit PerfStrategyTime(float collectDuration);

    bool IsActive() const override { return std::chrono::steady_clock::now() <= collectUntil_; }
    void OnUpdate(PerfCounter::Section&) override {}

private:
    std::chrono::steady_clock::time_point collectUntil_;
};

} // namespace game
