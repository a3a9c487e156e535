/*
 * Reads and synchronizes job rows, refusing those of type None, and after a load takes the ids
 * into list, so that getAt can address jobs by position.
 */
#include "data/characters/JobTable.h"

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

bool JobData::cells(CSVCells& c) {
    c(type);
    c(icon);
    c(reqPointType);
    return type != JobType::None;
}

void JobData::sync(ISynchronizer& s) {
    s.syncenum("type", type);
    s.sync("icon", icon);
    s.sync("reqPointType", reqPointType);
}

void JobTable::OnPostLoadData(bool) {
    list = getIds();
}

} // namespace game
