/*
 * Uses the content type alone as the table's key and as the condition that finds a row, so a
 * content has one row for its season and phase.
 */
#include "records/competition/SeasonSchema.h"

#include "records/base/DbTable.h"
#include "records/base/RowCondition.h"
#include "sync/ISynchronizer.h"

namespace game {

RowCondition SeasonSchema::QueryWhere() const {
    return BuildWhere(contentType);
}

// Static, so that a row can be looked up without an object.
RowCondition SeasonSchema::BuildWhere(int32_t contentType) {
    return Column("contentType") == contentType;
}

DbTable SeasonSchema::dbTable() {
    return {.keys = {"contentType"}};
}

void SeasonSchema::sync(ISynchronizer& s) {
    s.sync("contentType", contentType);
    s.sync("season", season);
    s.sync("phase", phase);
    s.sync("phaseEndSec", phaseEndSec);
}

} // namespace game
