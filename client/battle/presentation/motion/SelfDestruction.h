#pragma once

#include "engine/objects/Component.h"

namespace game {

// Destroys its object after a while.
class SelfDestruction : public Component {
public:
    float TimeToLive = 0; // seconds

    void onFrame() override;
    COMPONENT
};

} // namespace game
