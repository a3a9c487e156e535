#pragma once

#include <cstdint>

#include "core/json/JsonMembers.h"

namespace game {

// Who gets newly found equipment as food: one pet or one vehicle.
struct AutoFeedSetting {
    uint64_t petId = 0; // 0 for none
    uint64_t vehicleId = 0;
    bool strengthen = false; // strengthened equipment too
    bool tier = false;       // equipment with a tier too
    JSON_MEMBERS(petId, vehicleId, strengthen, tier)

    bool operator==(const AutoFeedSetting&) const = default;
};

} // namespace game
