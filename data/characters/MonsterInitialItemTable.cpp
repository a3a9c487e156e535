/*
 * Reads, writes and synchronizes the items listed for a race, one race to a line; a line without a
 * race is refused.
 */
#include "data/characters/MonsterInitialItemTable.h"

#include "data/csv/CSVLineReader.h"
#include "data/csv/CSVWriter.h"
#include "sync/ISynchronizer.h"

namespace game {

bool MonsterInitialItemData::Set(CSVLineReader& reader) {
    raceType = reader.ParseRaceType();
    if (raceType == RaceType::None) return false;
    // The first None ends the list, so items behind an empty cell are not read.
    for (ItemType item; (item = reader.ParseEnum(ItemType::None)) != ItemType::None;) list.push_back(item);
    return true;
}

void MonsterInitialItemData::Write(CSVWriter& writer) const {
    writer.ParseRaceType(raceType);
    for (const ItemType item : list) writer.ParseEnum(item);
}

void MonsterInitialItemData::sync(ISynchronizer& s) {
    s.sync("raceType", raceType);
    s.syncenum("list", list);
}

} // namespace game
