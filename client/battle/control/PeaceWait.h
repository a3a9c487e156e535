#pragma once

namespace game {

// For what comes by itself and wants to be read, as advice and offers do: it waits while the hero has an
// enemy or hunts by himself, for a moment after that, as the next one may be near, and where a clock runs.
class PeaceWait {
public:
    bool isOver(); // to be asked in each frame

private:
    double peaceFrom_ = 0; // game time
};

} // namespace game
