#pragma once

#include <cstdint>

#include "records/team/pets/PetSchema.h"

namespace game {

// What the player has made of a pet or vehicle: first whether it has a name, then its level. Where some are
// chosen for him to be given away, those go first that have the least.
inline int64_t careFor(const IRebuyable& companion) {
    return (int64_t{companion.level} << 32) + companion.exp;
}
inline int64_t careFor(const PetSchema& pet) {
    constexpr int64_t named = int64_t{1} << 62;
    return careFor(static_cast<const IRebuyable&>(pet)) + (pet.customName.empty() ? 0 : named);
}

} // namespace game
