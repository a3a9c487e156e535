#pragma once

#include "engine/scene/Matrix4.h"

namespace game {

// Where objects are, for whoever goes through many of them from above.
namespace Poses {

// The way from an object's own space to that of its parent, and to the world.
Matrix4 local(const SceneObject& object);
Matrix4 world(const SceneObject& object);

} // namespace Poses

} // namespace game
