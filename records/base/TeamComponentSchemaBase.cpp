/*
 * Handles rows keyed by the character's id alone: sync visits it through syncteamid before the
 * derived class's fields, and QueryWhere selects by it.
 */
#include "records/base/TeamComponentSchemaBase.h"

#include "records/base/DbTable.h"
#include "records/base/RowCondition.h"
#include "sync/ISynchronizer.h"

namespace game {

void TeamComponentSchemaBase::sync(ISynchronizer& s) {
    s.syncteamid("teamId", teamId);
    doSync(s);
}

RowCondition TeamComponentSchemaBase::QueryWhere() const {
    return BuildWhere(teamId);
}

RowCondition TeamComponentSchemaBase::BuildWhere(uint64_t teamId) {
    return Column("teamId") == teamId;
}

DbTable TeamComponentSchemaBase::dbTable() {
    // The unique index also holds each character to one row.
    return {.keys = {"teamId"}, .indexes = {{.Unique = true, .Indexes = {"teamId"}}}};
}

} // namespace game
