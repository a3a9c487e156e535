#pragma once

#include "engine/objects/Component.h"

namespace game {

// The back key: Escape, on a phone that of the system.
class BackButtonHandler : public Component {
public:
    // Whether the key went down in this frame. Whoever acts on it sets it to false, so that one press closes
    // one thing.
    inline static bool IsBackButtonPressed = false;

    void onFrame() override;
    void onDisable() override { IsBackButtonPressed = false; }
    COMPONENT
};

} // namespace game
