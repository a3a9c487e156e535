#pragma once

#include "engine/objects/SceneObject.h"

namespace game {

// Is shown for as long as the player holds the pointer down.
class TooltipWidget : public Component {
public:
    void Show();
    void Hide() { object()->setActive(false); }

    void onDisable() override { Hide(); }
    COMPONENT

private:
    Routine CheckPress();
};

} // namespace game
