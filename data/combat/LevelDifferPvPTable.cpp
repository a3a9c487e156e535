#include "data/combat/LevelDifferPvPTable.h"

#include "data/csv/CSVLineReader.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {
constexpr int32_t noValue = -999; // as an empty cell
}

bool LevelDifferPvPData::Set(CSVLineReader& reader) {
    selfLv = reader.ParseInt(noValue);
    if (selfLv == noValue) return false;
    for (float value; (value = reader.ParseFloat(noValue)) != noValue;) values.push_back(value);
    return true;
}

void LevelDifferPvPData::sync(ISynchronizer& s) {
    s.sync("selfLv", selfLv);
    s.sync("values", values);
}

} // namespace game
