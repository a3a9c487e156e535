#pragma once

#include <utility>

#include "battle/monsters/Monster.h"

namespace game {

// Keeps a unit alive while it lasts: what gives the unit its health may go and come again meanwhile.
class KeptAlive {
public:
    explicit KeptAlive(Monster& unit) : unit_(unit), before_(std::exchange(unit.immortal, true)) {}
    KeptAlive(const KeptAlive&) = delete;
    KeptAlive& operator=(const KeptAlive&) = delete;
    ~KeptAlive() { unit_.immortal = before_; }

private:
    Monster& unit_;
    const bool before_;
};

} // namespace game
