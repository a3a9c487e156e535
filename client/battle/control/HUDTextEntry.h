#pragma once

#include "engine/objects/Component.h"

namespace game {

// A number or text that rises from a unit. HudTextEntryPool has them.
class HUDTextEntry : public Component {
public:
    bool isMyText = false; // about the player's side
    float time = 0;        // game time at which it was taken

    COMPONENT
};

} // namespace game
