#pragma once

#include <cstdint>
#include <map>
#include <memory>

#include "server/State.h"

namespace game {

class FieldBattle;
class TeamInfo;

// Whose player goes in the middle of a fight in an open field, or loses the line, stands there for some more
// seconds: else that would save everybody. What happens to him counts, also while his player is on his way
// back, and he comes back as he is then.
class LeftBehind {
public:
    static void add(const Player& player);                        // his unit stays in the battle
    static TeamInfo* teamOf(GameServer& server, uint64_t teamId); // null when he is none of these
    // Notes that another player has killed a unit that was left behind. Gives its character, null for other
    // units.
    static TeamInfo* killed(GameServer& server, uint64_t teamId);
    static bool has(const Player& player);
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
