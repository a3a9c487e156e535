#pragma once

#include <cstdint>

#include "core/time/TimeUtil.h"

namespace game {

// The leader of a room who has lost his connection. When he comes back within ten minutes he leads it again;
// until then another member does.
class LostLead {
public:
    void keepFor(uint64_t teamId) {
        const int64_t now = TimeUtil::NowTicks();
        if (now < until_) return;
        teamId_ = teamId;
        until_ = now + TimeUtil::SecondsToTicks(patience);
    }
    bool takeBack(uint64_t teamId) { // false when the lead is not his, or no longer
        if (teamId != teamId_ || TimeUtil::NowTicks() >= until_) return false;
        until_ = 0;
        return true;
    }

    // Whether he may come back at any moment, as clients do by themselves within a minute. Until then nobody
    // else gets his place, and nobody sends his friends away.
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
