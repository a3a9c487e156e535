#pragma once

#include <functional>

#include "engine/objects/SceneObject.h"

namespace game {

// Fills a cell of a list. A finger may be on it just then, for what it showed before: it clicks nothing where
// the cell reads otherwise now. Beside words its numbers may change, and the time that is left anywhere.
void fillCell(SceneObject& cell, const std::function<void()>& fill);

} // namespace game
