#pragma once

#include "engine/objects/SceneObject.h"

namespace game {

// Shows developers whether a cell of a field can be walked on: green, or red.
class DebugTile : public Component {
public:
    Ref<SceneObject> red, green, blue;
    int32_t gridX = 0, gridY = 0;

    void SetCollision(int32_t id); // -1 for none
    COMPONENT
};

} // namespace game
