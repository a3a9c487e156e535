#pragma once

#include <functional>

#include "engine/objects/SceneObject.h"

namespace game {

// Fills a cell of a list. A finger may be on it just then, for what it showed before: it clicks nothing where
// the cell reads otherwise now. Beside words its numbers may change, and the time that is left anywhere.
void fillLine(SceneObject& cell, const std::function<void()>& fill);

// The same for lists that rest, unlike a chat. Where one of their cells shows something else by itself, the
// player may also be about to press it: it takes no click for a moment.
void fillCell(SceneObject& cell, const std::function<void()>& fill);

} // namespace game
