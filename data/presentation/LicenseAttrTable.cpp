/*
 * Reads the attributes of license cards and lists them after loading, so that getAt can go by
 * position instead of id.
 */
#include "data/presentation/LicenseAttrTable.h"

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

bool LicenseAttrData::cells(CSVCells& c) {
    c(id);
    if (id == 0) return false;
    c(icon);
    return true;
}

void LicenseAttrData::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.sync("icon", icon);
}

void LicenseAttrTable::OnPostLoadData(bool) {
    const auto rows = GetAll();
    // Replaces the pointers of an earlier load.
    list.assign(rows.begin(), rows.end());
}

} // namespace game
