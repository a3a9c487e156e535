#pragma once

#include "data/framework/DataTable.h"
#include "data/pets/CompanionAbilityData.h"

namespace game {

class VehicleAbilityData : public CompanionAbilityData {
public:
    void sync(ISynchronizer& s) override { syncAs("vehicleAbilityDic", s); }
};

// What the selected vehicle does for its owner: VehicleTable::ApplyStaticBuffs.
class VehicleAbilityTable : public DataTable<VehicleAbilityData, std::string> {
public:
    // As VehicleAbilityData::getData; null for a kind without a row.
    const VehicleAbilityUnit* getVehicleAbilityData(std::string_view id, int32_t level) const {
        const VehicleAbilityData* const data = Get(id);
        return data ? data->getData(level) : nullptr;
    }
};

} // namespace game
