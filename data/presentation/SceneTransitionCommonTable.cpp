/*
 * Keeps lists of transition paths under tags and draws from them with the shared random generator.
 */
#include "data/presentation/SceneTransitionCommonTable.h"

#include "core/containers/RandomPicks.h"
#include "core/random/MersenneTwister.h"
#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

ResourcePath SceneTransitionCommonData::getRandomOne() const {
    return ContainerExtention::Pick(transitions, MersenneTwister::instance);
}

bool SceneTransitionCommonData::cells(CSVCells& c) {
    c(tag);
    // Without a tag the list is not touched, so transitions keeps what it held.
    if (tag.empty()) return false;
    c.lines(transitions);
    return true;
}

void SceneTransitionCommonData::sync(ISynchronizer& s) {
    s.sync("tag", tag);
    s.sync("transitions", transitions);
}

} // namespace game
