#pragma once

namespace game {

class Player;

// What the places in a week's contests bring, for who was not there to take it.
struct MissedPrizes {
    static void send(const Player& player); // by mail, when he comes. Who plays has it as a week begins
    static void tookOfArena(const Player& player); // he has that of the last week: nothing follows
};

} // namespace game
