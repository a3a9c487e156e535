#pragma once

#include "data/framework/DataTable.h"
#include "data/pets/CompanionAbilityData.h"

namespace game {

class PetAbilityData : public CompanionAbilityData {
public:
    void sync(ISynchronizer& s) override { syncAs("petAbilityDic", s); }
};

// What the selected pet does for its owner: PetTable::ApplyStaticBuffs.
class PetAbilityTable : public DataTable<PetAbilityData, std::string> {
public:
    // As PetAbilityData::getData; null for a kind without a row.
    const PetAbilityUnit* getPetAbilityData(std::string_view id, int32_t level) const {
        const PetAbilityData* const data = Get(id);
        return data ? data->getData(level) : nullptr;
    }
};

} // namespace game
