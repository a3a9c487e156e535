#include "data/pets/VehicleTable.h"

#include "data/framework/Data.h"
#include "data/pets/VehicleAbilityTable.h"
#include "records/team/pets/VehicleSchema.h"

namespace game {

// The answer depends on the row of the vehicle, not on its level or other state of its own.
bool VehicleTable::IsReboughtable(const VehicleSchema& vehicle) const {
    return hasOtherOfGrade(vehicle.data());
}

// Whatever is missing, be it the vehicle, its row, the ability table or the ability row, makes
// ability null. The single test at the end therefore also guarantees that selectedVehicle can be
// dereferenced.
void VehicleTable::ApplyStaticBuffs(MonsterInfo& monsterInfo, const VehicleSchema* selectedVehicle) {
    const VehicleAbilityTable* const abilities = Data::VehicleAbilityTable();
    const VehicleData* const data = selectedVehicle ? selectedVehicle->data() : nullptr;
    const VehicleAbilityData* const ability = data && abilities ? abilities->Get(data->id) : nullptr;
    if (ability) ability->ApplyStaticBuffs(monsterInfo, "vehicle", selectedVehicle->GetLevel());
}

} // namespace game
