#include "data/items/ItemBuffOpInfo.h"

#include "sync/ISynchronizer.h"

namespace game {

void ItemBuffOpInfo::sync(ISynchronizer& s) {
    s.syncenum("abilityType", abilityType);
    s.sync("amount", amount);
    s.sync("grades", grades);
    s.sync("minStrengthen", minStrengthen);
}

} // namespace game
