/*
 * Reads a row as the player's level followed by its rates, and syncs both under the key that the
 * derived row names.
 */
#include "data/combat/LevelDifferPvPTable.h"

#include "data/csv/CSVLineReader.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {
constexpr int32_t noValue = -999; // as an empty cell
}

bool LevelDifferPvPData::Set(CSVLineReader& reader) {
    SetId(reader.ParseInt(noValue));
    if (GetId() == noValue) return false;
    // Stops at the first empty cell; -999 is exact as a float, so the comparison holds.
    for (float value; (value = reader.ParseFloat(noValue)) != noValue;) values.push_back(value);
    return true;
}

void LevelDifferPvPData::syncRow(ISynchronizer& s, const char* levelKey, int32_t& level) {
    s.sync(levelKey, level);
    s.sync("values", values);
}

} // namespace game
