#pragma once

#include <algorithm>
#include <cstdint>

#include "core/text/Format.h"
#include "server/subjects/events/RewardsOfDay.h"

namespace game {

// The duels of two players that change their ratings: some on a day, because friends could lose on purpose.
class DuelsOfDay {
public:
    DuelsOfDay(GameServer& server, uint64_t one, uint64_t other)
        : known_(rewardsOfDay.of(server, std::min(one, other))),
          name_(format("duel {0}", std::max(one, other))) {}

    bool areLeft() const { return known_.areLeft(name_, most); }
    bool take() { return known_.take(name_, most); } // false when none is left

private:
    static constexpr int32_t most = 5;
    RewardsOfDay& known_;
    const std::string name_;
};

} // namespace game
