#pragma once

#include "engine/objects/Component.h"
#include "engine/scene/Lighting.h"

namespace game {

// The light of the scene that it is in. A scene without one has plain light.
class SceneLight : public Component {
public:
    Lighting light; // its fields are the component's own in templates

    void onEnable() override;
    void onDisable() override;
    COMPONENT
};

} // namespace game
