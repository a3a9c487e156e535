#pragma once

#include "engine/scene/Camera.h"

namespace game {

// Has its object's camera draw only a part of the screen, with the picture that is there anyway: cut off, not
// squeezed.
class Scissor : public Component {
public:
    Camera::Viewport scissorRect; // may go beyond the screen

    static void SetScissorRect(Camera& cam, Camera::Viewport r);

    void onEnable() override;
    COMPONENT
};

} // namespace game
