#pragma once

#include "data/pets/GroupedTable.h"
#include "data/pets/VehicleData.h"

namespace game {

class MonsterInfo;
class VehicleSchema;

class VehicleTable : public GroupedTable<VehicleData> {
public:
    // Whether an exchange can give another vehicle: one of the same grade is in some group.
    bool IsReboughtable(const VehicleSchema& vehicle) const;
    // Gives the rider what its selected vehicle does for it. No vehicle does nothing, like one without a
    // row.
    static void ApplyStaticBuffs(MonsterInfo& monsterInfo, const VehicleSchema* selectedVehicle);
};

} // namespace game
