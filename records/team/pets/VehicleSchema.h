#pragma once

#include "records/team/pets/VehicleSchemaBase.h"

namespace game {

// A vehicle that a character has, or that a mail, reward or message holds.
class VehicleSchema : public VehicleSchemaBase {
public:
    VehicleSchema() = default;
    VehicleSchema(uint64_t id, uint64_t teamId, Text vehicleType) : VehicleSchemaBase(id, teamId) {
        type = std::move(vehicleType);
    }
};

} // namespace game
