/*
 * Binds the destroyed-row template to vehicles and hands out the live vehicle that its toLive
 * gives.
 */
#pragma once

#include "records/team/IDestroyedSchema.h"
#include "records/team/pets/VehicleSchema.h"

namespace game {

class VehicleDestroyedSchema : public IDestroyedSchema<VehicleSchema, VehicleSchemaBase> {
public:
    std::shared_ptr<VehicleSchema> ToVehicleSchema() const { return toLive(); }
};

} // namespace game
