#pragma once

#include <cstdint>
#include <map>

#include "core/time/TimeUtil.h"

namespace game {

// Counts how often each member of a room has kept the others from going to their battle. They wait for all
// members and do not see for whom, so the third time he has to leave, until their leader invites him again.
// Somebody who is attacked cannot help it, but the attacker may be his friend: he may do it twice as often.
class Delays {
public:
    // Counts one more delay. True when the member has to leave.
    bool areTooMany(uint64_t teamId, bool isAttacked) {
        constexpr int32_t most = 3;
        return (counts_[teamId] += isAttacked ? 1 : 2) >= 2 * most;
    }
    void forgive(uint64_t teamId) { counts_.erase(teamId); }
    // Whether this failed start counts, which only one in 150 seconds does: a member may still be in another
    // battle, for up to five minutes.
    bool isTimeToCount() {
        constexpr float patience = 150; // seconds
        const int64_t now = TimeUtil::NowTicks();
        if (now < next_) return false;
        next_ = now + TimeUtil::SecondsToTicks(patience);
        return true;
    }

private:
    std::map<uint64_t, int32_t> counts_; // by team id: 2 for a delay, 1 while he was attacked
    int64_t next_ = 0;                   // ticks
};

} // namespace game
