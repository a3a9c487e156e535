#pragma once

#include <cstdint>
#include <deque>

#include "core/time/TimeUtil.h"
#include "server/Answers.h"
#include "server/State.h"

namespace game {

// How often a character may do what others hear of at once, or what is a lot of work. It is a state without a
// sync:
//
//     const CharacterState<Pace> invited("partypace");
//     keepPace(player, invited);                                   // ten a minute
//     require(asked.of(player).allows(10, 60), "friend.toooften"); // the same in other words
class Pace {
public:
    // Counts this time, unless there were that many within the last seconds.
    bool allows(std::size_t most, float seconds) {
        const int64_t now = TimeUtil::NowTicks();
        while (!times_.empty() && times_.front() + TimeUtil::SecondsToTicks(seconds) <= now)
            times_.pop_front();
        if (times_.size() >= most) return false;
        times_.push_back(now);
        return true;
    }

private:
    std::deque<int64_t> times_; // ticks
};

inline void keepPace(const Player& player, const CharacterState<Pace>& pace) {
    require(pace.of(player).allows(10, 60), "request.toooften");
}

} // namespace game
