#pragma once

#include "records/team/pets/PetSchemaBase.h"

namespace game {

// A pet that a character has, or that a mail, reward or message holds.
class PetSchema : public PetSchemaBase {
public:
    PetSchema() = default;
    PetSchema(uint64_t id, uint64_t teamId, Text petType) : PetSchemaBase(id, teamId) {
        type = std::move(petType);
    }
};

} // namespace game
