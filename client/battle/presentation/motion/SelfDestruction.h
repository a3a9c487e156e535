#pragma once

#include "engine/objects/Component.h"

namespace game {

// Its object ends by itself.
class SelfDestruction : public Component {
public:
    float TimeToLive = 0; // seconds

    void onFrame() override;
    COMPONENT
};

} // namespace game
