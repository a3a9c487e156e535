#pragma once

#include <cstdint>

#include "engine/objects/SceneObject.h"

namespace game {

// On each object that a pool lends.
class PooledObject : public Component {
public:
    uint32_t useNumber = 0; // grows whenever the object is handed out and comes back
    bool isLent() const { return useNumber % 2 == 1; }
    COMPONENT
};

} // namespace game
