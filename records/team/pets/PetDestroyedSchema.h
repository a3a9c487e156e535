/*
 * Binds the destroyed-row template to pets and hands out the live pet that its toLive gives.
 */
#pragma once

#include "records/team/IDestroyedSchema.h"
#include "records/team/pets/PetSchema.h"

namespace game {

class PetDestroyedSchema : public IDestroyedSchema<PetSchema, PetSchemaBase> {
public:
    std::shared_ptr<PetSchema> ToPetSchema() const { return toLive(); }
};

} // namespace game
