#pragma once

#include <functional>

#include "engine/objects/SceneObject.h"

namespace game {

// Two fingers that come together or part, and a drag with the shift key, which does the same for a mouse. A
// member of whoever zooms, who asks it in each frame.
class ZoomGestures {
public:
    // By how many pixels the fingers have come together since the last frame, negative when they part.
    using Zoom = std::function<void(float nearer)>;

    void read(
        Component& owner, Zoom zoom, std::function<void()> onEnd = [] {});

private:
    Running pinch_, drag_;
};

} // namespace game
