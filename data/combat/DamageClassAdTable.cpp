/*
 * Collects one attacking race's damage rates: Set takes the race's name and the first pairs of
 * defender and rate, Add appends more from another line, and GetClassInfo searches them in order.
 */
#include "data/combat/DamageClassAdTable.h"

#include <algorithm>

#include "data/csv/CSVLineReader.h"
#include "sync/ISynchronizer.h"

namespace game {

void DefenderHitRate::sync(ISynchronizer& s) {
    s.sync("defender", defender);
    s.sync("dmgRate", dmgRate);
}

const DefenderHitRate* DamageClassData::GetClassInfo(const RaceType& race) const {
    const auto found = std::ranges::find(items, race, &DefenderHitRate::defender);
    return found == items.end() ? nullptr : &*found;
}

bool DamageClassData::Set(CSVLineReader& reader) {
    attackerId = reader.Next();
    if (attackerId.empty()) return false;
    addItems(reader);
    return true;
}

void DamageClassData::Add(CSVLineReader& reader) {
    // The first cell still has to be consumed, or the pairs would shift by one.
    reader.Next();
    addItems(reader);
}

void DamageClassData::addItems(CSVLineReader& reader) {
    // The first cell without a race ends the line, so pairs behind a gap are not read.
    for (RaceType race; (race = reader.ParseRaceType()) != RaceType::None;) {
        items.push_back({race, reader.ParseFloat()});
    }
}

void DamageClassData::sync(ISynchronizer& s) {
    s.sync("attackerId", attackerId);
    s.sync("items", items);
}

} // namespace game
