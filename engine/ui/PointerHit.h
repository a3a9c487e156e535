#pragma once

#include <cstdint>
#include <vector>

#include "core/math/Vector2.h"

namespace game {

class Graphic;
class SceneObject;

// Something that lies under a point of the screen and catches the pointer there.
struct PointerHit {
    int32_t order; // of its canvas
    SceneObject* object;
    Graphic* graphic; // none for the room between the rows of a list

    static std::vector<PointerHit> allAt(Vector2 point); // the topmost one first
};

} // namespace game
