#pragma once

#include "engine/look/Block.h"
#include "engine/look/Parts.h"

namespace game {

// Where the parts of a list's cell belong, in the size that it has.
namespace CellPlan {

constexpr Vector2 tileSize{76, 76}, cardSize{172, 210};
// The height that a row with these parts wants.
float rowHeight(const Parts& parts);

Block row(Parts parts, Vector2 size);
Block tile(const Parts& parts, Vector2 size);
Block card(const Parts& parts, Vector2 size);

} // namespace CellPlan

} // namespace game
