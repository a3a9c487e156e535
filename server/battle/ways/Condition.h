#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "battle/monsters/Monster.h"

namespace game {

class Player;

// How a character was when it left its last battle.
struct Condition {
    float hp = 1, mp = 1;          // as parts of its highest HP and MP
    float hitPoints = 0, mana = 0; // the same as numbers, 0 when they are not known any more
    Vector3 place;
    float angle = 0; // degrees
    bool rides = false;
    bool wasDead = false; // then hp and mp are what it has after its revival
    std::vector<Monster::Cooltime> cooltimes;

    Condition() = default;
    explicit Condition(const Monster& unit);
    void sync(ISynchronizer& s);

    // Saves the player's condition with his character, for the next time that he plays it. Call it when he
    // has left his battle.
    static void keep(const Player& player);
    // Gives the player who has just chosen his character the condition that was saved. Returns the open field
    // where it stands, empty for none. With `hasRested` it has recovered in the meantime. Pass false for a
    // player who comes back into the same fight: otherwise he could save himself by disconnecting.
    static std::string restore(Player& player, bool hasRested = true);
};

} // namespace game
