/*
 * Converts between a summon grade and its store id in both directions. The grade is the position
 * in summonVehicleStoreIds, so reordering that list changes both answers.
 */
#include "data/pets/VehicleUpgradeTable.h"

#include "core/containers/ContainerExtention.h"
#include "sync/ISynchronizer.h"

namespace game {

Text VehicleUpgradeTable::getSummonVehicleStoreId(int32_t grade) const {
    // With the three default ids, grade 0 gives summonvehicle_1, while -1 and 3 give no text.
    return grade >= 0 && grade < std::ssize(summonVehicleStoreIds) ? Text(summonVehicleStoreIds[grade])
                                                                   : Text();
}

int32_t VehicleUpgradeTable::getSummonLevel(std::string_view storeId) const {
    return ContainerExtention::IndexOf2(summonVehicleStoreIds,
                                        [&](const std::string& id) { return id == storeId; });
}

void VehicleUpgradeTable::doSync(ISynchronizer& s) {
    s.sync("summonVehicleStoreIds", summonVehicleStoreIds);
}

} // namespace game
