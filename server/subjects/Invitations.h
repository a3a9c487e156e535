#pragma once

#include "server/Player.h"

namespace game {

// Whether one player may invite another to a party, a dungeon or a match.
inline bool mayInvite(const Player& player, const Player& whom) {
    return whom.team->options.allowInvite && !whom.team->blockUserInfo.isBlock(player.team->Id());
}

// Nor does he come by himself to whom he may not write. Null for a leader who is away.
inline bool isBlockedBy(const Player* leader, const Player& player) {
    return leader && leader->team->blockUserInfo.isBlock(player.team->Id());
}

} // namespace game
