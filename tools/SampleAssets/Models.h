#pragma once

#include "engine/scene/Model.h"

namespace game {

// A person of boxes, 1.8 high, in clothes of a colour, who can stand, run, strike and die.
ModelContent makeFigure(const Color& clothes);

// A chequered meadow, 100 by 100, with its middle at the origin.
ModelContent makeGround();

} // namespace game
