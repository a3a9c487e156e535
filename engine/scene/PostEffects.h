#pragma once

#include "core/generic/Enum.h"

namespace game {

class Authored;

// What is done to a camera's whole picture once it is drawn. Only a screen can show it; the values hold
// without one.
struct PostEffects {
    GAME_NESTED_ENUM(Kernel, Small, Medium, Large, VeryLarge)

    bool on = true;     // else none of them is seen
    bool bloom = false; // bright places glow
    bool blur = false;

    // As through a lens: whatever lies before or behind the focus is blurred.
    bool depthOfField = false;
    float focusDistance = 10;           // from the camera
    float aperture = 5.6f;              // as on a lens: smaller ones blur more
    float focalLength = 50;             // millimetres; longer ones blur more
    Kernel kernelSize = Kernel::Medium; // of the blur

    bool any() const { return on && (bloom || blur || depthOfField); }
    void authored(Authored& fields);
};

} // namespace game
