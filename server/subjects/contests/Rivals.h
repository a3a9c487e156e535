#pragma once

#include <cstdint>
#include <map>
#include <memory>

#include "server/State.h"

namespace game {

class TeamInfo;

// The characters that the server has led in contests. Players find them in their lists of whom they have met,
// and ask for them long after the fight: so the newest ones stay.
struct Rivals {
    static constexpr std::size_t most = 1000;
    std::map<uint64_t, std::shared_ptr<TeamInfo>> all; // by their ids, which grow with time

    void add(uint64_t teamId, const std::shared_ptr<TeamInfo>& rival) {
        all[teamId] = rival;
        if (all.size() > most) all.erase(all.begin());
    }
    std::shared_ptr<TeamInfo> find(uint64_t teamId) const { // null for none
        const auto found = all.find(teamId);
        return found == all.end() ? nullptr : found->second;
    }
};
inline const SharedState<Rivals> metRivals("metrivals");

} // namespace game
