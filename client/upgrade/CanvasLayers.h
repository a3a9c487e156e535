#pragma once

#include <vector>

#include "engine/ui/Canvas.h"

namespace game {

// Raises the canvases within a window above the player's HUD, each above the one before it. A window does it
// whenever it opens.
void raiseOverHud(const std::vector<Ref<Canvas>>& canvases);

} // namespace game
