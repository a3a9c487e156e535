#pragma once

#include <cstdint>

namespace game {

// A value that grows with time, up to a maximum. It is brought up to date by whoever asks. Dates are in
// ticks.
class TimedIncValue {
public:
    int64_t startDate = 0; // of the last update
    float incRate = 0;     // per second
    float amount = 0;      // at startDate
    float maxValue = 0;

    TimedIncValue() = default;
    // Full from the start.
    TimedIncValue(float rate, float maximum) : incRate(rate), amount(maximum), maxValue(maximum) {}
    // Empties it.
    void init(int64_t date, float rate, float maximum);
    void clear();

    float getAmount(int64_t date);
    void setMaxValue(int64_t date, float maximum);
    void setIncRate(int64_t date, float rate);
    // What goes beyond the maximum is lost at the next update.
    void addAmount(int64_t date, int32_t added);
    // How long it takes until the value is full.
    int64_t calcRemainTicks(int64_t date);
};

} // namespace game
