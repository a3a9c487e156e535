#pragma once

#include "engine/objects/Component.h"

namespace game {

// Puts the particles of its object among the elements of the canvas above it.
class ParticleSystemLayoutOrderAutomatic : public Component {
public:
    int32_t canvasByOrderInLayoutValue = 0; // over that canvas

    void onCreate() override;
    COMPONENT
};

} // namespace game
