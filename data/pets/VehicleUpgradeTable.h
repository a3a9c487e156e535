#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "core/containers/Maybe.h"
#include "core/json/JsonMembers.h"
#include "data/framework/KeyValueTable.h"

namespace game {

// The settings that all vehicles share.
class VehicleUpgradeTable : public KeyValueTable {
public:
    std::vector<std::string> summonVehicleStoreIds = {"summonvehicle_1", "summonvehicle_2",
                                                      "summonvehicle_3"};
    JSON_MEMBERS(summonVehicleStoreIds)

    // Absent for a grade that has none.
    Text getSummonVehicleStoreId(int32_t grade) const;
    // -1 for another store entry.
    int32_t getSummonLevel(std::string_view storeId) const;

protected:
    void doSync(ISynchronizer& s) override;
};

} // namespace game
