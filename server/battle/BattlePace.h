#pragma once

#include "server/State.h"

namespace game {

// How fast the battles of a server run: testers want to see the end of some. Whoever comes into one hears of
// it with its snapshot.
struct BattlePace {
    float timeScale = 1;
};
inline const SharedState<BattlePace> battlePace("battlepace");

} // namespace game
