#pragma once

#include <cstdint>
#include <vector>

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
        std::erase_if(times_, [&](int64_t time) { return time + TimeUtil::SecondsToTicks(seconds) <= now; });
        if (times_.size() >= most) return false;
        times_.push_back(now);
        return true;
    }

private:
    std::vector<int64_t> times_; // ticks
};

inline void keepPace(const Player& player, const CharacterState<Pace>& pace) {
    require(pace.of(player).allows(10, 60), "request.toooften");
}

} // namespace game
