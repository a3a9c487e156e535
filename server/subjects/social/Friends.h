#pragma once

#include <algorithm>

#include "messages/friends/FriendInfo.h"
#include "server/State.h"

namespace game {

// Whom a character has as friends, whom it has asked, and who has asked it. Both sides have an entry.
struct Friends {
    List<std::shared_ptr<NetMsg::FriendInfo>> list;

    // Whether they are friends: not as long as only one of them has asked.
    bool has(uint64_t teamId) const { return typeOf(teamId) == FriendType::Friend; }
    FriendType typeOf(uint64_t teamId) const { // None for a stranger
        const auto found = std::ranges::find(list, teamId, &NetMsg::FriendInfo::id);
        return found == list.end() ? FriendType::None : (*found)->type;
    }
    void sync(ISynchronizer& s) { s.sync("list", list); }
};
inline const CharacterState<Friends> friends("friends");

// Call it when a friendship ends. The player's client drops him from those who are online; told that he
// leaves, it would take him for offline.
void forgetOnline(const Player& player, uint64_t friendId);
// Call it before a character gets its list. Whoever was deleted since has no name there, and could accept
// nothing.
void forgetGoneFriends(const Player& player);

} // namespace game
