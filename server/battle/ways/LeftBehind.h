#pragma once

#include <cstdint>
#include <map>
#include <memory>

#include "server/State.h"

namespace game {

class FieldBattle;
class TeamInfo;

// When a player leaves the game in the middle of a fight in an open field, or loses his connection, his
// character stays there for some more seconds. Otherwise everybody could save himself in this way. What
// happens to it counts, and the player finds it like that when he comes back.
class LeftBehind {
public:
    static void add(const Player& player); // the caller leaves his unit in the battle
    // The character by its id, null when it was not left behind.
    static TeamInfo* teamOf(GameServer& server, uint64_t teamId);
    // Notes that another player has killed that character. Returns it, null when it was not left behind.
    static TeamInfo* killed(GameServer& server, uint64_t teamId);
    static bool has(const Player& player); // whether his character was left behind
    // Call it when a player comes back into a field: he goes to the same channel, and his unit fights on with
    // all that others have done to it. False when none was left behind there, or it has fallen.
    static bool resume(Player& player);
    // Ends a unit that was left behind: its player enters another battle, or the time is over. Does nothing
    // for others.
    static void end(GameServer& server, uint64_t teamId);
    static void update(GameServer& server); // once a frame

private:
    struct Hero {
        FieldBattle& battle;
        std::shared_ptr<TeamInfo> team;
        uint32_t since; // USec
        int64_t until;  // the game tick
        bool isKilledByPlayer = false;
    };
    std::map<uint64_t, Hero> heroes_;

    static const SharedState<LeftBehind> all_;
};

} // namespace game
