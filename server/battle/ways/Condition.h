#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "battle/monsters/Monster.h"

namespace game {

class Player;

// How a character was when it left its last battle.
struct Condition {
    float hp = 1, mp = 1;          // parts of the highest
    float hitPoints = 0, mana = 0; // the same in numbers
    Vector3 place;
    float angle = 0; // degrees
    bool rides = false;
    bool wasDead = false; // it comes back to life on the way
    std::vector<Monster::Cooltime> cooltimes;

    Condition() = default;
    explicit Condition(const Monster& unit);
    void sync(ISynchronizer& s);

    // Whoever comes back to his character finds it as he has left it, but for what has healed and passed
    // since then. It stands where it stood if that is an open field, which is still there.
    static void keep(const Player& player); // who has left his battle
    // For who has just chosen the character. Gives the field where it stands, empty for none. Nothing has
    // healed of who comes back into his fight: else a cut line would save everybody who is about to fall.
    static std::string restore(Player& player, bool hasRested = true);
};

} // namespace game
