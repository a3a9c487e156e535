#pragma once

#include "engine/objects/Component.h"

namespace game {

// Lets the text of its label grow by a full stop every half second, up to three, and begin anew.
class LoginSceneConnecting : public Component {
public:
    void onFrame() override;
    COMPONENT

private:
    float checkTime = 0.5f;
    int32_t dotCount = 0;
};

} // namespace game
