#pragma once

#include "engine/objects/SceneObject.h"

namespace game {

// Plays or stops all particles on and below its object.
class ParticleReset : public Component {
public:
    bool resetOnAwake = true;     // whenever it is enabled
    bool includeInActive = false; // shows and hides those that it plays and stops

    void Reset();
    void Stop();

    void onEnable() override {
        if (resetOnAwake) Reset();
    }
    COMPONENT
};

} // namespace game
