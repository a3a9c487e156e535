#pragma once

#include "engine/objects/Component.h"

namespace game {

// Leads the player where the game cannot yet: a new character to the wolves, and whoever has lost the
// connection back to the title screen.
class FirstSteps : public Component {
public:
    void onStart() override;
    void onFrame() override;

private:
    bool isOver_ = false; // he has been led there
};

} // namespace game
