#pragma once

#include "server/State.h"

namespace game {

// How fast the battles of this server run, so that testers see the end of long ones sooner. A client hears of
// it when it enters a battle.
struct BattlePace {
    float timeScale = 1;
};
inline const SharedState<BattlePace> battlePace("battlepace");

} // namespace game
