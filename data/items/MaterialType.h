#pragma once

#include "core/generic/Enum.h"

namespace game {

// The family of a material item.
GAME_ENUM(MaterialType, None, Additive, Plant, Jewel, Ore, Fish, Cloth, Leather)

} // namespace game
