#pragma once

#include <string>

#include "core/assets/AssetPath.h"
#include "engine/ui/Graphic.h"

namespace game {

// A picture in the colour of a grade, such as "UR". Where nobody has drawn it, it is a box in that colour.
// "None" and an empty grade are plain.
void showGradeGround(Image& ground, const TexturePath& picture, const std::string& grade);

} // namespace game
