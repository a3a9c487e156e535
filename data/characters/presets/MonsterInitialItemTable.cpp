/*
 * Maps a class and its list of items to one CSV line and to synchronized fields.
 */
#include "data/characters/presets/MonsterInitialItemTable.h"

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

bool MonsterInitialItemData::cells(CSVCells& c) {
    c(raceType);
    // The race is the key of the row, so a line without one is rejected before its items are read.
    if (raceType == RaceType::None) return false;
    c.rest(list, [&](ItemType& item) {
        c(item);
        return item != ItemType::None;
    });
    return true;
}

void MonsterInitialItemData::sync(ISynchronizer& s) {
    s.sync("raceType", raceType);
    s.syncenum("list", list);
}

} // namespace game
