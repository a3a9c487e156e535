#pragma once

#include "engine/objects/SceneObject.h"

namespace game {

// Hides its object again after a while.
class AutoInactiveUI : public Component {
public:
    float duration = 2; // seconds of game time

    void onEnable() override { elapsed_ = 0; }
    void onFrame() override;
    COMPONENT

private:
    float elapsed_ = 0;
};

} // namespace game
