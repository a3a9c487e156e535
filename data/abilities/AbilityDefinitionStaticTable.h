/*
 * Holds the rows for abilities whose meaning does not depend on race, in a table keyed by ability.
 * Each row is itself the definition that a lookup hands out, so the race arguments go unused.
 */
#pragma once

#include "data/abilities/AbilityDefinition.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"

namespace game {

// An ability that stands for the same ones in every race.
class AbilityDefinitionStaticData : public CSVTableData,
                                    public IData<MonsterAbilityType>,
                                    public IAbilityDefinition {
public:
    MonsterAbilityType Id = MonsterAbilityType::None;
    Text displayKey;
    // In the order of the CSV cells.
    std::vector<MonsterAbilityType> appliedAbilities;

    // Returned as it is, even when empty; no ability name steps in here.
    std::string GetDisplayKey(const RaceType&) const override { return displayKey; }
    // Refers to the row's own list, so it lasts no longer than the row.
    const std::vector<MonsterAbilityType>& GetAppliedAbilities(const RaceType&) const override {
        return appliedAbilities;
    }

    MonsterAbilityType GetId() const override { return Id; }
    void SetId(MonsterAbilityType value) override { Id = value; }
    // False means that the first cell gave no ability.
    bool Set(CSVLineReader& reader) override;
    void Write(CSVWriter&) const override {} // has no CSV form to write
    void sync(ISynchronizer& s) override;
};

class AbilityDefinitionStaticTable : public DataTable<AbilityDefinitionStaticData, MonsterAbilityType> {};

} // namespace game
