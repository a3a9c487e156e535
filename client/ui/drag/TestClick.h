#pragma once

#include <functional>

#include "core/time/DateTimeOffset.h"

namespace game {

// Counts quick taps: so many, each within `limit` seconds of the one before, open what only testers know.
class TestClick {
public:
    TestClick(int32_t max, float limit) : max_(max), limit_(limit) {}

    void reset() { count_ = 0; }
    // Whether this tap was the last one needed; the next one counts from 1 again.
    bool click();
    bool click(const std::function<void()>& callback); // which runs then

private:
    DateTimeOffset last_;
    int32_t count_ = 0;
    const int32_t max_;
    const float limit_;
};

} // namespace game
