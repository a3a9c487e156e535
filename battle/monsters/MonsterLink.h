#pragma once

namespace game {

class Monster;

// Names a unit without keeping it: the unit shares one such link with all who follow it, and clears it when
// it leaves the world.
struct MonsterLink {
    Monster* monster = nullptr;

    void Destroy() { monster = nullptr; }
};

} // namespace game
