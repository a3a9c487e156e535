#pragma once

#include "engine/objects/SceneObject.h"

namespace game {

// The root of elements that are drawn together on the screen. The highest order lies on top, also for the
// pointer. The scale of its object is that of the whole interface.
class Canvas : public Component {
public:
    int32_t sortingOrder = 0;

    void bare() override; // spans the screen
    COMPONENT
};

} // namespace game
