#pragma once

namespace game {

// Finds a quiet moment for what the player should read but has not asked for, such as advice or an offer.
// There is none while the hero has an enemy or hunts by himself, for a moment after that, as the next enemy
// may be near, and in battles against a clock.
class PeaceWait {
public:
    bool isOver(); // whether the moment has come; ask in each frame

private:
    double peaceFrom_ = 0; // game time
};

} // namespace game
