#pragma once

#include <cstdint>

namespace game {

class GameServer;
struct Guild;
class Player;

// Mails players the prizes of weekly contests that they have not fetched in time.
struct MissedPrizes {
    static void send(const Player& player);        // call it when he comes into the game
    static void sendToAll(GameServer& server);     // call it when a week or season begins, for all who play
    static void tookOfArena(const Player& player); // he has fetched last week's prize of the arena himself
    // Call it before a member leaves his guild or is sent away. He keeps his right to what it has won in a
    // season that is over: otherwise its leader could send him away before he gets it.
    static void keepOfFlags(GameServer& server, const Guild& guild, uint64_t teamId);
    // Whether anybody for whom that was called in this season has a right to what the guild wins in it.
    static bool areOwedToLeavers(GameServer& server, const Guild& guild);
    // How many members have left the guild during the present fights and still get their part of the prize,
    // not counting the character `except`. Until the fights end nobody takes their places: otherwise the
    // guild would get more prizes than it has members.
    static int32_t countPlacesKept(GameServer& server, const Guild& guild, uint64_t except);
};

} // namespace game
