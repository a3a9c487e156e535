#pragma once

#include "engine/ui/Rect.h"

namespace game {

// Keeps its object within the rectangle two levels above it.
class TutorialInfoPositionRegulater : public Component {
public:
    void ClampInsideScreen();
    COMPONENT
};

} // namespace game
