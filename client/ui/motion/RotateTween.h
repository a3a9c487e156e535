#pragma once

#include "client/ui/motion/TransformTween.h"

namespace game {

// Turns its object between two sets of angles about the axes, in degrees. At the end of a single run it stays
// as the last frame before showed it.
class RotateTween : public TransformTween {
public:
    Vector3 s, e{0, 360, 0};

    void Play() { restart(); }
    // Another speed from where it is now.
    void setDuration(float dur);

    void onFrame() override;
    COMPONENT
};

} // namespace game
