/*
 * Handles character-owned rows that have an id of their own: sync visits the id, the character and
 * then the derived class's fields, while conditions select by id, by several ids or by character.
 */
#include "records/base/TeamUniqueElementSchemaBase.h"

#include "records/base/DbTable.h"
#include "records/base/RowCondition.h"
#include "sync/ISynchronizer.h"

namespace game {

void TeamUniqueElementSchemaBase::sync(ISynchronizer& s) {
    s.sync("Id", Id);
    s.syncteamid("teamId", teamId);
    doSync(s);
}

RowCondition TeamUniqueElementSchemaBase::QueryWhere() const {
    return BuildUniqueWhere(Id);
}

RowCondition TeamUniqueElementSchemaBase::BuildUniqueWhere(uint64_t id) {
    return Column("Id") == id;
}

RowCondition TeamUniqueElementSchemaBase::BuildAllWhere(uint64_t teamId) {
    return Column("teamId") == teamId;
}

RowCondition TeamUniqueElementSchemaBase::BuildMultipleIds(const std::vector<uint64_t>& ids) {
    // The whole list is bound as one value, so ids 4 and 9 still need a single "?".
    return Column("Id").isOneOf(ids);
}

DbTable TeamUniqueElementSchemaBase::dbTable() {
    return {.keys = {"Id", "teamId"},
            .indexes = {{.Indexes = {"teamId"}}, {.Unique = true, .Indexes = {"Id"}}}};
}

} // namespace game
