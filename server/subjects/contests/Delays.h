#pragma once

#include <cstdint>
#include <map>

#include "core/time/TimeUtil.h"

namespace game {

// Who keeps the others in a room from going to their battle. They wait for all, and do not see for whom: so
// the third time he is sent out, until their leader invites him again. Whom others strike cannot help it, but
// that may be a friend of his: he has twice as many times.
class Delays {
public:
    bool areTooMany(uint64_t teamId, bool isAttacked) { // with this one
        constexpr int32_t most = 3;
        return (counts_[teamId] += isAttacked ? 1 : 2) >= 2 * most;
    }
    void forgive(uint64_t teamId) { counts_.erase(teamId); }
    // Whether this failed start counts. Members may still be in another battle, for five minutes at most, so
    // not each time does.
    bool isTimeToCount() {
        constexpr float patience = 150; // seconds
        const int64_t now = TimeUtil::NowTicks();
        if (now < next_) return false;
        next_ = now + TimeUtil::SecondsToTicks(patience);
        return true;
    }

private:
    std::map<uint64_t, int32_t> counts_; // in halves
    int64_t next_ = 0;                   // ticks
};

} // namespace game
