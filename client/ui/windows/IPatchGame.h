#pragma once

#include "engine/objects/Component.h"

namespace game {

// A small game for those who wait for a download. It is on while its object is active.
class IPatchGame : public Component {
public:
    // What the player has won in it: the next character that plays gets it.
    inline static int32_t accumgold = 0;

    virtual void Show(bool active) = 0;
    virtual void OnPatchCompleted() = 0; // it ends soon, or when the player ends it
    COMPONENT
};

} // namespace game
