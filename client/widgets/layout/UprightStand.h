#pragma once

#include "core/math/Vector3.h"
#include "engine/objects/Component.h"

namespace game {

// Gives its object another stand in the scene while the screen is higher than wide, so that what is wide
// there still fits. UprightPlace does the same for rectangles.
class UprightStand : public Component {
public:
    Vector3 uprightPosition;
    Vector3 uprightRotation; // in degrees
    float uprightView = 0;   // the field of view of a camera on the same object; 0 keeps its own

    void onEnable() override { place(); }
    void onFrame() override { place(); }
    COMPONENT

private:
    // Changes places with the stand that it keeps.
    void place();

    bool isUpright_ = false;
};

} // namespace game
