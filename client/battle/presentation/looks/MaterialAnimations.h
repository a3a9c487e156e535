#pragma once

#include <string>

#include "engine/animation/Curve.h"
#include "engine/objects/Component.h"
#include "engine/scene/Material.h"

namespace game {

// Lets a material shine and fade, over and over.
class RimAlphaPow : public Component {
public:
    Ref<Material> mtl;
    Curve rimCv, colorCv;               // of "_Rimpow" and "_Colorpow", over one time from 0 to 1
    float dimSpeed = 1, colorSpeed = 1; // how often in a second

    void onFrame() override;
    COMPONENT
};

// Lets a picture run over a material.
class TextureUVAni : public Component {
public:
    Ref<Material> mtl;
    std::string textureName = Material::mainTexture;
    float uOffset = 0, vOffset = 0; // in pictures
    float uSpeed = 0, vSpeed = 0;   // pictures a second

    void onFrame() override;
    COMPONENT
};

} // namespace game
