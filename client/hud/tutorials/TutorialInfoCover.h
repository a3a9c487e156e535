#pragma once

#include "engine/ui/Rect.h"

namespace game {

// Becomes as large as what a tutorial points at.
class TutorialInfoCover : public Component {
public:
    float correctionX = 0, correctionY = 0; // how much larger
    Vector2 targetSizeDelta;                // of the last target

    void SetSize(const Rect& target);
    COMPONENT
};

} // namespace game
