/*
 * Reads and syncs the images that belong to a place of death.
 */
#include "data/presentation/DieHelpInfoTable.h"

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

bool DieHelpInfoData::cells(CSVCells& c) {
    c(type);
    c(mainimg);
    c(iconimg);
    // The cells are all taken before type None gives false.
    return type != DieHelpInfoType::None;
}

void DieHelpInfoData::sync(ISynchronizer& s) {
    s.syncenum("type", type);
    s.sync("mainimg", mainimg);
    s.sync("iconimg", iconimg);
}

} // namespace game
