#pragma once

#include <cstdint>

#include "core/containers/Maybe.h"

namespace game {

// How the player asks others into his family, wherever he meets them. False when that cannot be.
namespace FamilyOffers {

bool propose(uint64_t teamId, const Text& name); // in a window of its own, where he chooses the ring
bool adopt(uint64_t teamId, const Text& name);   // once he has confirmed it, his spouse is asked

} // namespace FamilyOffers
} // namespace game
