/*
 * Handles rows keyed by their own id: sync visits it before the derived class's fields, and both
 * the row condition and the unique index rest on it.
 */
#include "records/base/SchemaBase.h"

#include "records/base/DbTable.h"
#include "records/base/RowCondition.h"
#include "sync/ISynchronizer.h"

namespace game {

void SchemaBase::sync(ISynchronizer& s) {
    s.sync("Id", Id);
    doSync(s);
}

RowCondition SchemaBase::QueryWhere() const {
    return BuildWhere(Id);
}

RowCondition SchemaBase::BuildWhere(uint64_t id) {
    return Column("Id") == id;
}

DbTable SchemaBase::dbTable() {
    return {.keys = {"Id"}, .indexes = {{.Unique = true, .Indexes = {"Id"}}}};
}

} // namespace game
