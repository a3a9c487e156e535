#pragma once

#include <cstdint>

#include "core/time/TimeUtil.h"

namespace game {

// Who has led a room and lost his line there: he leads it again when he comes back in time. Whoever leads it
// until then only does so in his place.
class LostLead {
public:
    void keepFor(uint64_t teamId) {
        const int64_t now = TimeUtil::NowTicks();
        if (now < until_) return;
        teamId_ = teamId;
        until_ = now + TimeUtil::SecondsToTicks(patience);
    }
    bool takeBack(uint64_t teamId) { // false when it is not his
        if (teamId != teamId_ || TimeUtil::NowTicks() >= until_) return false;
        until_ = 0;
        return true;
    }

    // Clients come back by themselves within a minute: until then his place is nobody else's, and nobody
    // sends his friends away.
    bool isAwaited() const {
        constexpr float reconnecting = 60; // seconds
        return TimeUtil::NowTicks() < until_ - TimeUtil::SecondsToTicks(patience - reconnecting);
    }
    bool holdsPlaceFrom(uint64_t teamId) const { return teamId != teamId_ && isAwaited(); }

private:
    static constexpr float patience = 600; // seconds: the others may be in a battle
    uint64_t teamId_ = 0;
    int64_t until_ = 0; // ticks
};

} // namespace game
