/*
 * Gives the experience for a level and race: the race's own value if the row has one, otherwise
 * the row's general value. Own values are stored by hero flag, and both reading and lookup go
 * through keyOf, so that their keys match.
 */
#include "data/characters/levels/MonsterLevelExpTable.h"

#include "core/definitions/MonsterRaceTypeUtil.h"
#include "data/csv/CSVLineReader.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

int32_t keyOf(std::string_view race) {
    return static_cast<int32_t>(MonsterRaceTypeUtil::GetHeroFlag(race));
}

} // namespace

int32_t MonsterLevelExpData::getExp(const RaceType& raceType) const {
    const int32_t* const own = expForRaceTypes->find(keyOf(raceType.rtype()));
    return own ? *own : exp;
}

bool MonsterLevelExpData::Set(CSVLineReader& reader) {
    level = reader.ParseInt();
    // Tests the cell's text, not the number, so a written 0 is still a valid level.
    if (reader.LastValue().empty()) return false;
    exp = reader.ParseInt();
    // Columns count from 0, so 2 is the third cell. The first unnamed header cell ends the row;
    // without a header only exp is read.
    for (int32_t column = 2; reader.header; ++column) {
        const Text race = reader.header->getAt(column);
        if (race.empty()) break;
        // A 0 is stored as well and then takes precedence over exp.
        expForRaceTypes.edit()[keyOf(race)] = reader.ParseInt();
    }
    return true;
}

void MonsterLevelExpData::sync(ISynchronizer& s) {
    s.sync("level", level);
    s.sync("exp", exp);
    s.sync("expForRaceTypes", expForRaceTypes);
}

int32_t MonsterLevelExpTable::getExp(const RaceType& raceType, int32_t level) const {
    const MonsterLevelExpData* const data = Get(level);
    return data ? data->getExp(raceType) : 0;
}

} // namespace game
