#pragma once

#include <algorithm>
#include <string>
#include <utility>

#include "core/containers/Maybe.h"
#include "core/time/TimeUtil.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/State.h"
#include "sync/ISynchronizer.h"

namespace game {

// What a character can get or do only so many times in a game day. Each such thing has a name of its own:
//
//     require(rewardsOfDay.of(player).take("errand", 1), "errand.done");
//
// A battle's reward has that of its field, since strong players, or those with friends on the other side, win
// some battles in seconds.
struct RewardsOfDay {
    int32_t day = 0;         // game day
    List<std::string> taken; // the names, each as often as it was taken on that day

    bool areLeft(const std::string& name, int32_t most) const {
        return day != TimeUtil::getGameDay() || std::ranges::count(taken, name) < most;
    }
    bool take(const std::string& name, int32_t most) { // uses up one; false when none is left
        if (!areLeft(name, most)) return false;
        const int32_t today = TimeUtil::getGameDay();
        if (std::exchange(day, today) != today) taken = {};
        taken.edit().push_back(name);
        return true;
    }
    void sync(ISynchronizer& s) {
        s.sync("day", day);
        s.sync("taken", taken);
    }
};
inline const CharacterState<RewardsOfDay> rewardsOfDay("rewardsofday");

// Tells the player of that character why he gets no reward.
inline void tellSpent(GameServer& server, uint64_t teamId) {
    if (Player* const player = server.findPlayer(teamId)) player->push(*refusal(nullptr, "reward.spent"));
}

// Takes one of today's rewards, or tells the player that none is left.
inline bool takeReward(GameServer& server, uint64_t teamId, const std::string& name, int32_t most) {
    if (rewardsOfDay.of(server, teamId).take(name, most)) return true;
    tellSpent(server, teamId);
    return false;
}
inline bool takeReward(const Player& player, const std::string& name, int32_t most) {
    return takeReward(player.server, player.team->Id(), name, most);
}

} // namespace game
