#pragma once

#include "engine/objects/Component.h"

namespace game {

// Hears what the clips of the animation beside it tell while they play.
class AnimationCallback : public Component {
public:
    // A foot comes down. The event has the number of its sound, or the sound itself.
    void footsound(const std::any& event);

    void onMessage(std::string_view message, const std::any& argument) override;
    COMPONENT
};

} // namespace game
