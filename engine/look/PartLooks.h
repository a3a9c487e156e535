#pragma once

#include <vector>

#include "engine/look/Style.h"
#include "engine/objects/SceneObject.h"

namespace game {

// What parts look like in the place that a layout gives them. It may be called again and again.
namespace PartLooks {

// Writes its name on what can be pressed, and makes it as large as that needs.
void addName(SceneObject& object);

// Gives the style to a text in one line, which ends in "…" where there is no room. Whoever gave it a style of
// its own keeps that.
void dress(SceneObject& text, const Style& style);
// "Members      12 / 50"; a value that leaves no room for its name stands alone.
void dressFact(SceneObject& fact, float width);
float factWidth(const SceneObject& fact); // with its name
// A chip with its name. Gives its width.
float dressMark(SceneObject& mark);
// Those that take something away come first, in red; the one that goes on comes last, in gold. A window has
// one of these, its rows have none.
void dressButtons(std::vector<SceneObject*>& buttons, bool inRow = false);
// A round one with a cross.
void dressClose(SceneObject& button);
// A picture over the name.
void dressMenuButton(SceneObject& button);

} // namespace PartLooks

} // namespace game
