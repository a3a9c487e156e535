/*
 * Counts taps by the gap between them.
 */
#include "client/ui/drag/TestClick.h"

#include <utility>

#include "core/time/TimeUtil.h"

namespace game {

bool TestClick::click() {
    const DateTimeOffset now = TimeUtil::Now();
    const DateTimeOffset before = std::exchange(last_, now);
    // With a maximum of 3 and a limit of 0.5, taps at 0, 0.3 and 0.6 seconds count 1, 2, 3 and
    // complete; a gap of 0.7 would have started again at 1.
    count_ = TimeUtil::TickToSeconds(now.utcTicks() - before.utcTicks()) > limit_ ? 1 : count_ + 1;
    if (count_ < max_) return false;
    count_ = 0;
    return true;
}

bool TestClick::click(const std::function<void()>& callback) {
    const bool complete = click();
    if (complete && callback) callback();
    return complete;
}

} // namespace game
