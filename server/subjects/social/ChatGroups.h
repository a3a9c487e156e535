#pragma once

#include <cstdint>
#include <vector>

namespace game {

class GameServer;
class Player;

// Whom the chat reaches in guilds and families. The subjects that keep these say so in their own files, once:
//
//     const ChatGroups::Told told(ChatGroups::family, [](Player& player) { return relativesOf(player); });
namespace ChatGroups {

using Members = std::vector<uint64_t>; // their team ids

// None until its subject has said so, which it does before the program begins: these need no constructor that
// may come later.
inline Members (*family)(Player&) = nullptr;         // his own, with himself; empty without one
inline uint64_t (*guildOf)(const Player&) = nullptr; // 0 without one, also as long as he only applies
inline Members (*guildMembers)(GameServer&, uint64_t guildId) = nullptr;
inline bool (*areUnited)(GameServer&, uint64_t guildId, uint64_t otherGuildId) = nullptr;

struct Told {
    template <class Answer, class How>
    Told(Answer& answer, How how) {
        answer = how;
    }
};

} // namespace ChatGroups
} // namespace game
