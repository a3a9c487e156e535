#pragma once

#include <string>
#include <vector>

#include "core/values/RaceType.h"
#include "data/csv/CSVTableDataMultiLine.h"
#include "data/framework/DataTable.h"

namespace game {

// What hits on players of one race are multiplied by.
class DefenderHitRate {
public:
    RaceType defender;
    float dmgRate = 0;

    void sync(ISynchronizer& s);
};

// How hard players of one race hit those of the others.
class DamageClassData : public CSVTableDataMultiLine, public IData<std::string> {
public:
    std::string attackerId; // the name of the race
    std::vector<DefenderHitRate> items;

    // The first one for the race, or null.
    const DefenderHitRate* GetClassInfo(const RaceType& race) const;

    std::string GetId() const override { return attackerId; }
    void SetId(std::string value) override { attackerId = std::move(value); }
    bool Set(CSVLineReader& reader) override;
    void Add(CSVLineReader& reader) override;
    void Write(CSVWriter&) const override {} // has no CSV form to write
    void sync(ISynchronizer& s) override;

private:
    void addItems(CSVLineReader& reader);
};

class DamageClassAdTable : public DataTable<DamageClassData, std::string> {};

} // namespace game
