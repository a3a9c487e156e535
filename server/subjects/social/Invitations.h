#pragma once

#include <algorithm>
#include <cstdint>
#include <utility>
#include <vector>

#include "core/time/TimeUtil.h"
#include "server/Pace.h"
#include "server/Player.h"
#include "server/subjects/Beginners.h"
#include "server/subjects/social/Friends.h"

namespace game {

// Whether the player knows somebody as more than one of the beginners whom a program makes without end.
inline bool isKnownTo(const Player& player, uint64_t whom) {
    return !isBeginner(*player.team) || friends.of(player).has(whom);
}

// How often beginners may turn to a player within a minute: a program can make any number of them, who would
// all turn to the same one. Each has a third of it, or a single one would keep all others from him.
class PaceOfBeginners {
public:
    bool allows(uint64_t from, std::ptrdiff_t most) {
        const int64_t now = TimeUtil::NowTicks(), recently = now - TimeUtil::SecondsToTicks(60);
        std::erase_if(times_, [=](const auto& each) { return each.second <= recently; });
        const auto own = std::ranges::count(times_, from, &std::pair<uint64_t, int64_t>::first);
        if (std::ssize(times_) >= most || own >= most / 3) return false;
        times_.emplace_back(from, now);
        return true;
    }

private:
    std::vector<std::pair<uint64_t, int64_t>> times_; // who, and when in ticks
};

inline const CharacterState<PaceOfBeginners> beginnersPace("beginnerspace");
// Whether the player may turn to that character now. Ask once for each time that he wants to: a beginner whom
// it does not know uses up one of the ten times a minute that it hears of such players.
inline bool reaches(const Player& player, GameServer& server, uint64_t whom) {
    return isKnownTo(player, whom) || beginnersPace.of(server, whom).allows(player.team->Id(), 10);
}

// Whether one player may invite another to a party, a dungeon or a match. Ask once for each invitation, as
// `reaches` counts it.
inline bool mayInvite(const Player& player, const Player& whom) {
    return whom.team->options.allowInvite && !whom.team->blockUserInfo.isBlock(player.team->Id()) &&
           reaches(player, player.server, whom.team->Id());
}

// Whether the leader of a room or party, null when he is away, has blocked the player, who then does not join
// it by himself either.
inline bool isBlockedBy(const Player* leader, const Player& player) {
    return leader && leader->team->blockUserInfo.isBlock(player.team->Id());
}

// Whether one of the two, null when he is away, has blocked the other. No search brings them together.
inline bool avoid(const Player* one, const Player& other) {
    return isBlockedBy(one, other) || (one && isBlockedBy(&other, *one));
}

} // namespace game
