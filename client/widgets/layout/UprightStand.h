#pragma once

#include "client/widgets/layout/UprightChange.h"
#include "core/math/Vector3.h"

namespace game {

// Gives its object another stand in the scene while the screen is higher than wide, so that what is wide
// there still fits. UprightPlace does the same for rectangles.
class UprightStand : public UprightChange {
public:
    Vector3 uprightPosition;
    Vector3 uprightRotation; // in degrees
    float uprightView = 0;   // the field of view of a camera on the same object; 0 keeps its own
    COMPONENT

protected:
    void change(bool isUpright) override;
};

} // namespace game
