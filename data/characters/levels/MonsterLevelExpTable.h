#pragma once

#include <cstdint>

#include "core/containers/Dictionary.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"

namespace game {

// The experience that belongs to one level, with values of their own for some classes.
class MonsterLevelExpData : public CSVTableData, public IData<int32_t> {
public:
    int32_t level = 0;
    int32_t exp = 0;                                     // for every class that has no value of its own
    Maybe<Dictionary<int32_t, int32_t>> expForRaceTypes; // by the hero flag of the class

    int32_t getExp(const RaceType& raceType) const;

    int32_t GetId() const override { return level; }
    void SetId(int32_t value) override { level = value; }
    // Reads a line. After the first two cells the header names the class of each.
    bool Set(CSVLineReader& reader) override;
    void Write(CSVWriter&) const override {} // has no CSV form to write
    void sync(ISynchronizer& s) override;
};

class MonsterLevelExpTable : public DataTable<MonsterLevelExpData, int32_t> {
public:
    // 0 for a level without a row.
    int32_t getExp(const RaceType& raceType, int32_t level) const;
};

} // namespace game
