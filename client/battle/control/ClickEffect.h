#pragma once

#include <vector>

#include "engine/scene/Particles.h"

namespace game {

// Marks where the player has sent his hero, and hides once nothing of it is left.
class ClickEffect : public Component {
public:
    static void show(const Vector3& position); // the one of the scene
    void Play(const Vector3& position);        // from the beginning

    void onCreate() override;
    void onFrame() override;
    COMPONENT

private:
    std::vector<Ref<Particles>> particles_;
};

} // namespace game
