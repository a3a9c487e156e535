/*
 * Syncs char_id after the base fields of a stored stack and builds the row conditions, the one for
 * a single type by narrowing the one for the whole character.
 */
#include "records/team/items/WarehouseMaterialSchema.h"

#include "records/base/RowCondition.h"
#include "sync/ISynchronizer.h"

namespace game {

void WarehouseMaterialSchema::doSync(ISynchronizer& s) {
    MaterialSchemaBase::doSync(s);
    s.sync("char_id", char_id);
}

RowCondition WarehouseMaterialSchema::BuildCharWhere(uint64_t char_id) {
    return Column("char_id") == char_id;
}

RowCondition WarehouseMaterialSchema::BuildUniqueWhere(uint64_t char_id, int32_t subId) {
    return BuildCharWhere(char_id) && Column("subId") == subId;
}

} // namespace game
