#pragma once

#include <cstdint>

namespace game {

class GameServer;
struct Guild;
class Player;

// What the places in a week's contests bring, for who was not there to take it.
struct MissedPrizes {
    static void send(const Player& player);        // by mail, when he comes
    static void sendToAll(GameServer& server);     // who play, as a week or a season begins
    static void tookOfArena(const Player& player); // he has that of the last week: nothing follows
    // Call it before a member leaves his guild, whoever wants it. What it has won in a season that is over is
    // still his: else its leader would send him away first.
    static void keepOfFlags(GameServer& server, const Guild& guild, uint64_t teamId);
    // How many have left the guild in the fights that go on, and have their part of the prize. Until those
    // are over nobody takes their places: else it would have twice as many prizes as members.
    static int32_t countPlacesKept(GameServer& server, const Guild& guild, uint64_t except); // a team id
};

} // namespace game
