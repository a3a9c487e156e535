#pragma once

#include <vector>

#include "engine/scene/Renderer.h"

namespace game {

// Something that is there for a moment: whenever it is enabled, all models below it grow, turn and fade once.
// What a blow leaves in the air.
class Flash : public Component {
public:
    float delay = 0;       // seconds until it shows
    float duration = 0.2f; // seconds
    float startSize = 0.5f, endSize = 1;
    Vector3 startAngles, endAngles; // in degrees
    Color color{1, 1, 1, 1};        // at its beginning
    bool facesCamera = false;

    void onEnable() override;
    void onLateFrame() override;
    COMPONENT

private:
    void show(float part); // of its time, 0 to 1

    double begin_ = 0;
    std::vector<Ref<MeshRenderer>> models_;
};

} // namespace game
