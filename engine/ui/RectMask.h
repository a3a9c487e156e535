#pragma once

#include "engine/objects/SceneObject.h"

namespace game {

// Cuts off what lies below its object but outside of its rectangle: that is neither seen nor hit. A canvas
// below shows whole.
class RectMask : public Component {
public:
    COMPONENT
};

} // namespace game
