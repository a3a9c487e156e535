#pragma once

#include <functional>

#include "core/generic/Event.h"

namespace game {

class Monster;

// Where the tools of developers hear of a battle, which does not know them.
struct BattleHooks {
    // The player's own unit is there. Again whenever it comes back or is described anew.
    inline static Event<Monster&> heroEntered;
    // Asked about a tap on a unit before the hero turns to it: true when the tap is dealt with.
    inline static std::function<bool(Monster& tapped)> takesTap;
    inline static bool ridesAtWar = false; // the hero may mount also while he is not at peace
};

} // namespace game
