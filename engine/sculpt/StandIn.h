#pragma once

#include "engine/scene/Model.h"

namespace game {

// A plain pawn, as high as a person, for whatever has no model yet. It hops, and has the clips that all
// figures have.
ModelContent makeStandIn();

} // namespace game
