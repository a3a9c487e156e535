#pragma once

#include "engine/objects/SceneObject.h"
#include "engine/ui/Button.h"

namespace game {

// For developers: hides and shows the grass that is in sight.
class TestGrassUI : public Component {
public:
    Ref<Button> toggleButton;

    void ToggleGrass();
    void onCreate() override;
    COMPONENT
};

} // namespace game
