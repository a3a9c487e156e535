#pragma once

#include "engine/assets/Picture.h"

namespace game {

// Makes the frame with which tutorials point. It is stretched to any size.
Picture makeTutorialFrame(); // a golden frame with a soft rim
Picture makeTutorialArrow(); // to the left
Picture makeTutorialSheen(); // some light on the ground of a text

} // namespace game
