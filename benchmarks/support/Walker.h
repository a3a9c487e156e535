#pragma once

#include "engine/scene/Model.h"

namespace game {

// A figure of 20 bones and 240 triangles with the clip "walk".
ModelContent makeWalker();

} // namespace game
