#pragma once

#include "engine/objects/Component.h"

namespace game {

// Leads a new character to the wolves, which the game cannot yet.
class FirstSteps : public Component {
public:
    void onFrame() override;

private:
    bool isOver_ = false; // he is there
};

} // namespace game
