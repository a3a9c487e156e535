#pragma once

#include <cstdint>

#include "core/containers/Maybe.h"

namespace game {

class TeamInfo;

// A player may give a pet a name of its own, for a ticket.
namespace PetNaming {

constexpr int32_t ticket = 4247; // Pet_Rename

// Gives the pet its new name, if it is still there, and spends the ticket. Both sides call it.
void settle(TeamInfo& team, uint64_t petId, const Text& name);

} // namespace PetNaming
} // namespace game
