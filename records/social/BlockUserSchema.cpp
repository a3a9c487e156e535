/*
 * Finds and syncs the rows of blocked characters. QueryWhere picks this object's own row through
 * BuildWhere, which narrows the condition of BuildAllWhere to one target.
 */
#include "records/social/BlockUserSchema.h"

#include "records/base/DbTable.h"
#include "records/base/RowCondition.h"
#include "sync/ISynchronizer.h"

namespace game {

RowCondition BlockUserSchema::QueryWhere() const {
    return BuildWhere(self, blockId);
}

RowCondition BlockUserSchema::BuildWhere(uint64_t self, uint64_t target) {
    return BuildAllWhere(self) && Column("blockId") == target;
}

RowCondition BlockUserSchema::BuildAllWhere(uint64_t self) {
    return Column("self") == self;
}

DbTable BlockUserSchema::dbTable() {
    // The same two columns that BuildWhere tests; blockName is no part of the key.
    return {.keys = {"self", "blockId"}};
}

void BlockUserSchema::sync(ISynchronizer& s) {
    s.sync("self", self);
    s.sync("blockId", blockId);
    s.sync("blockName", blockName);
}

} // namespace game
