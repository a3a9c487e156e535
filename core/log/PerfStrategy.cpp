/*
 * Provides two ways to measure: one judges and clears the results after each period, the other
 * runs until a fixed moment and leaves them standing.
 */
#include "core/log/PerfStrategy.h"

#include <algorithm>

namespace game {

// Fractions of a millisecond are cut: 0.0625 s gives a limit of 62.
PerfStrategyPeakDetect::PerfStrategyPeakDetect(float peekSec, Callback onPeakDetected)
    : peakLimitInMs_(static_cast<int64_t>(peekSec * 1000)), onPeakDetected_(std::move(onPeakDetected)) {}

void PerfStrategyPeakDetect::OnUpdate(PerfCounter::Section& root) {
    const auto& sections = root.GetChilds();
    const bool peak = std::any_of(sections.begin(), sections.end(), [&](const auto& section) {
        return section.second->GetTotal() >= peakLimitInMs_;
    });
    if (peak && onPeakDetected_) onPeakDetected_(root);
    // Without this, times would add up over the periods and reach the limit without a slow one.
    root.ClearResult();
}

PerfStrategyTime::PerfStrategyTime(float collectDuration)
    : collectUntil_(std::chrono::steady_clock::now() +
                    std::chrono::duration_cast<std::chrono::steady_clock::duration>(
                        std::chrono::duration<float>(collectDuration))) {}

} // namespace game
