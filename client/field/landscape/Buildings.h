#pragma once

#include "engine/scene/Mesh.h"

namespace game {

// What people and goblins have built. Each stands on the origin, with its middle there; sizes in metres.
namespace Buildings {

Shape makeHouse(float width, float depth, float hue); // the hue, 0 to 1, is that of its roof
Shape makeWell();
Shape makeTent(float width, float depth, float hue); // that of its hides
Shape makeFirePlace();
Shape makeStandingStone();
Shape makeRunes(); // white ones, which shine on a standing stone
Shape makePosts(); // two of a palisade, a metre wide
Shape makeWall();  // a metre of masonry in each direction

} // namespace Buildings

} // namespace game
