#pragma once

#include "core/containers/Dictionary.h"
#include "core/values/RaceType.h"
#include "data/abilities/AbilityDefinition.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"

namespace game {

// An ability that stands for another one in each race.
class AbilityDefinitionByRaceTypeData : public CSVTableData,
                                        public IData<MonsterAbilityType>,
                                        public IAbilityDefinition {
public:
    MonsterAbilityType Id = MonsterAbilityType::None;
    Text displayKey;
    Dictionary<RaceType, std::vector<MonsterAbilityType>> abilitiesByRaceType;

    // The key of the text, or the name of the ability that the race receives when it has none of its own.
    std::string GetDisplayKey(const RaceType& race) const override;
    // None in a race that is not listed.
    const std::vector<MonsterAbilityType>& GetAppliedAbilities(const RaceType& race) const override;

    MonsterAbilityType GetId() const override { return Id; }
    void SetId(MonsterAbilityType value) override { Id = value; }
    bool Set(CSVLineReader& reader) override;
    void Write(CSVWriter&) const override {} // has no CSV form to write
    void sync(ISynchronizer& s) override;
};

class AbilityDefinitionByRaceTypeTable
    : public DataTable<AbilityDefinitionByRaceTypeData, MonsterAbilityType> {};

} // namespace game
