#pragma once

#include <cstdint>
#include <functional>
#include <vector>

namespace game {

class GameServer;
class Player;

// Whom the chat reaches in guilds and families. The subjects that keep these say so in their own files, once:
//
//     const ChatGroups::Told told(ChatGroups::family, [](Player& player) { return relativesOf(player); });
namespace ChatGroups {

using Members = std::vector<uint64_t>; // their team ids

inline std::function<Members(Player&)> family;         // his own, with himself; empty without one
inline std::function<uint64_t(const Player&)> guildOf; // 0 without one, also as long as he only applies
inline std::function<Members(GameServer&, uint64_t guildId)> guildMembers;
inline std::function<bool(GameServer&, uint64_t guildId, uint64_t otherGuildId)> areUnited;

struct Told {
    template <class Answer, class How>
    Told(Answer& answer, How how) {
        answer = how;
    }
};

} // namespace ChatGroups
} // namespace game
