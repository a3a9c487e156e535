/*
 * Passes the kind of points, then the amount, through a synchronizer.
 */
#include "data/rewards/PointElem.h"

#include "sync/ISynchronizer.h"

namespace game {

void PointElem::sync(ISynchronizer& s) {
    s.syncenum("type", type);
    s.sync("point", point);
}

} // namespace game
