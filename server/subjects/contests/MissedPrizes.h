#pragma once

namespace game {

class GameServer;
class Player;

// What the places in a week's contests bring, for who was not there to take it.
struct MissedPrizes {
    static void send(const Player& player);        // by mail, when he comes
    static void sendToAll(GameServer& server);     // who play, as a week or a season begins
    static void tookOfArena(const Player& player); // he has that of the last week: nothing follows
};

} // namespace game
