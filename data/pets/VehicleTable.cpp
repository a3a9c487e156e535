#include "data/pets/VehicleTable.h"

#include "data/framework/Data.h"
#include "data/pets/VehicleAbilityTable.h"
#include "records/team/pets/VehicleSchema.h"

namespace game {

bool VehicleTable::IsReboughtable(const VehicleSchema& vehicle) const {
    return hasOtherOfGrade(vehicle.data());
}

void VehicleTable::ApplyStaticBuffs(MonsterInfo& monsterInfo, const VehicleSchema* selectedVehicle) {
    const VehicleAbilityTable* const abilities = Data::VehicleAbilityTable();
    const VehicleAbilityData* const ability =
        selectedVehicle && abilities ? abilities->Get(selectedVehicle->type) : nullptr;
    if (ability) ability->ApplyStaticBuffs(monsterInfo, "vehicle", selectedVehicle->GetLevel());
}

} // namespace game
