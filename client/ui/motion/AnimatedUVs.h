#pragma once

#include <string>

#include "engine/scene/Renderer.h"

namespace game {

// Lets a picture run over the surface of its object.
class AnimatedUVs : public Component {
public:
    int32_t materialIndex = 0;
    Vector2 uvAnimationRate{1, 0}; // pictures a second
    std::string textureName = Material::mainTexture;
    float speed = 1;
    Vector2 uvOffset{1, 0};
    bool wrap = true; // from 0 back to 1

    void onLateFrame() override;
    COMPONENT
};

} // namespace game
