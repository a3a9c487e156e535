/*
 * Renames the pet in place and takes one ticket, even when the pet is no longer found.
 */
#include "state/companions/PetNaming.h"

#include "records/team/pets/PetSchema.h"
#include "state/TeamInfo.h"

namespace game {

void PetNaming::settle(TeamInfo& team, uint64_t petId, const Text& name) {
    if (const auto pet = team.findPet(petId)) pet->customName = name;
    team.inventory.takeMaterial(ticket, 1);
}

} // namespace game
