#pragma once

#include "engine/animation/Animation.h"

namespace game {

// Plays a clip whenever its object is shown, and another one over and over after it.
class AnimationController : public Component {
public:
    Ref<Animation> ani; // none for that of the object or the nearest above it
    std::string clip;
    WrapMode wrapMode = WrapMode::Once;
    float fadeTime = 0.1f;            // seconds in which each blends in
    std::string idleclip = "Stand_1"; // empty for none
    float idleFadeTime = 0.1f;

    void onEnable() override;
    void onDisable() override;
    COMPONENT
};

} // namespace game
