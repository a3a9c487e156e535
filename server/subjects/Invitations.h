#pragma once

#include "server/Pace.h"
#include "server/Player.h"
#include "server/subjects/Beginners.h"
#include "server/subjects/Friends.h"

namespace game {

// Whether the player knows somebody as more than one of the beginners whom a program makes without end.
inline bool isKnownTo(const Player& player, uint64_t whom) {
    return !isBeginner(*player.team) || friends.of(player).with(whom) == FriendType::Friend;
}

// How often beginners may ask a player for something: a program can make any number of them, who would all
// ask the same one.
inline const CharacterState<Pace> beginnersPace("beginnerspace");
inline bool reaches(const Player& player, GameServer& server, uint64_t whom) {
    return isKnownTo(player, whom) || beginnersPace.of(server, whom).allows(10, 60);
}

// Whether one player may invite another to a party, a dungeon or a match.
inline bool mayInvite(const Player& player, const Player& whom) {
    return whom.team->options.allowInvite && !whom.team->blockUserInfo.isBlock(player.team->Id()) &&
           reaches(player, player.server, whom.team->Id());
}

// Whether the leader of a room or party, null when he is away, has blocked the player, who then does not join
// it by himself either.
inline bool isBlockedBy(const Player* leader, const Player& player) {
    return leader && leader->team->blockUserInfo.isBlock(player.team->Id());
}

} // namespace game
