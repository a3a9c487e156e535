#pragma once

#include "engine/assets/Picture.h"

namespace game {

// With which tutorials point. They are stretched to any size.
Picture makeTutorialFrame(); // a golden frame with a soft rim
Picture makeTutorialArrow(); // to the left
Picture makeTutorialSheen(); // some light on the ground of a text

} // namespace game
