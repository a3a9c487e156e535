/*
 * Hands an entry's value and end time to a synchronizer by name.
 */
#include "records/collections/CollectionSchema.h"

#include "sync/ISynchronizer.h"

namespace game {

void CollectionSchema::doSync(ISynchronizer& s) {
    s.sync("abilityIdx", abilityIdx);
    s.sync("endTime", endTime);
}

} // namespace game
