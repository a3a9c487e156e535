/*
 * Reads and synchronizes the factors by which a job level changes gathering; the order of calls in
 * cells is the order of the columns.
 */
#include "data/craft/HarvestJobTable.h"

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

bool HarvestJobData::cells(CSVCells& c) {
    c(level);
    c(probPower);
    c(cooltimePower);
    c(durationPower);
    return level != 0;
}

void HarvestJobData::sync(ISynchronizer& s) {
    s.sync("level", level);
    s.sync("probPower", probPower);
    s.sync("cooltimePower", cooltimePower);
    s.sync("durationPower", durationPower);
}

} // namespace game
