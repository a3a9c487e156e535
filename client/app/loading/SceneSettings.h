#pragma once

#include "core/values/Color.h"
#include "engine/objects/Component.h"

namespace game {

// The light that comes from everywhere in a scene, on the object of its SceneLight.
class SceneSettings : public Component {
public:
    Color ambientColor{1, 1, 1, 1};

    void Apply(); // again, after it was changed

    void onEnable() override;
    void onStart() override { Apply(); }
    COMPONENT
};

} // namespace game
