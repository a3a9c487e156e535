/*
 * Lists the number and the text of a quest's description for CSV and sync.
 */
#include "data/texts/QuestDescTable.h"

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

bool QuestDescData::cells(CSVCells& c) {
    c(id);
    c(msg);
    return true;
}

void QuestDescData::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.sync("msg", msg);
}

} // namespace game
