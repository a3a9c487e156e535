#pragma once

#include "core/generic/Enum.h"
#include "engine/objects/SceneObject.h"

namespace game {

// Shows an effect when a scene opens.
class SceneOpenEffect : public Component {
public:
    GAME_NESTED_ENUM(StateType, None, Open, Close, Stay)

    Ref<SceneObject> effect;
    bool autoPlay = true; // whenever it is enabled

    // All parts of the effect begin in its middle. It looks the same for all states.
    void Play(StateType state);

    void onEnable() override {
        if (autoPlay) Play(StateType::Open);
    }
    COMPONENT
};

} // namespace game
