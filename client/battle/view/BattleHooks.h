#pragma once

#include <functional>

#include "core/generic/Event.h"

namespace game {

class Monster;

// Connects the tools of developers to battles, whose code does not know these tools.
struct BattleHooks {
    // The player's own unit is there. Again whenever it comes back or is described anew.
    inline static Event<Monster&> heroEntered;
    // Called for a tap on a unit, before the hero reacts to it. If it returns true, he does not.
    inline static std::function<bool(Monster& tapped)> takesTap;
    inline static bool ridesAtWar = false; // the hero may mount also while he is not at peace
};

} // namespace game
