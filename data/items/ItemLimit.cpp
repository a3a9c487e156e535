/*
 * Passes both numbers to the synchronizer under their field names.
 */
#include "data/items/ItemLimit.h"

#include "sync/ISynchronizer.h"

namespace game {

void ItemLimit::sync(ISynchronizer& s) {
    s.sync("itemLevel", itemLevel);
    s.sync("itemStrengthen", itemStrengthen);
}

} // namespace game
