#pragma once

#include "engine/objects/SceneObject.h"

namespace game {

// Keeps another object so far before its own, towards the camera.
class BillBoardObject : public Component {
public:
    Ref<SceneObject> linkObj;
    float moveOffset = 1;

    void onLateFrame() override;
    COMPONENT
};

} // namespace game
