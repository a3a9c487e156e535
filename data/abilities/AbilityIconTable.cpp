/*
 * Syncs an ability's icon path together with the ability it belongs to.
 */
#include "data/abilities/AbilityIconTable.h"

#include "sync/ISynchronizer.h"

namespace game {

void AbilityIconData::sync(ISynchronizer& s) {
    s.syncenum("Id", id);
    s.sync("_icon", icon);
}

} // namespace game
