/*
 * Maps a schedule row to its CSV columns, in the order desc, id, icon, and to sync keys.
 */
#include "data/combat/BattleStatusTimeTable.h"

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

bool BattleStatusTimeData::cells(CSVCells& c) {
    c(desc);
    c(id);
    c(icon);
    return true;
}

void BattleStatusTimeData::sync(ISynchronizer& s) {
    s.sync("desc", desc);
    s.sync("id", id);
    s.sync("icon", icon);
}

} // namespace game
