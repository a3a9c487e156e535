/*
 * Passes one fatigue level on, expRate first, although the constructor takes limit first.
 */
#include "data/parameters/FatigueState.h"

#include "sync/ISynchronizer.h"

namespace game {

void FatigueState::sync(ISynchronizer& s) {
    s.sync("expRate", expRate);
    s.sync("limit", limit);
    s.sync("resrcProbRate", resrcProbRate);
}

} // namespace game
