#pragma once

#include <vector>

#include "data/abilities/MonsterAbilityType.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"

namespace game {

// How much of one ability a lottery item keeps that is worn below its minimum level.
class GotchaEfficiencyData : public CSVTableData, public IData<MonsterAbilityType> {
public:
    MonsterAbilityType type = MonsterAbilityType::None;
    std::vector<float> efficiencies; // by the number of levels that are missing; 1 is all of it

    MonsterAbilityType GetId() const override { return type; }
    void SetId(MonsterAbilityType value) override { type = value; }
    bool Set(CSVLineReader& reader) override;
    void sync(ISynchronizer& s) override;
};

class GotchaEfficiencyTable : public DataTable<GotchaEfficiencyData, MonsterAbilityType> {
public:
    // An ability without a row takes that of None. Without that it keeps everything, and None, which stands
    // for the whole item, is what its weakest ability keeps.
    float GetEfficiency(MonsterAbilityType abilityType, int32_t levelDiff) const;
};

} // namespace game
