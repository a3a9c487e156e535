#pragma once

#include "core/generic/Enum.h"
#include "engine/scene/Camera.h"

namespace game {

// Turns one side of its object to the camera.
class Billboard : public Component {
public:
    GAME_NESTED_ENUM(Axis, X, XMinus, Y, YMinus, Z, ZMinus)

    Ref<Camera> cam; // where none is set, the one that shows the game
    Axis axis = Axis::Z;
    Quaternion addrot; // a further turn of the object

    void onFrame() override;
    COMPONENT
};

} // namespace game
