#pragma once

#include "core/math/Vector3.h"
#include "core/values/Color.h"

namespace game {

class Authored;

// The light of a scene, and the air in it.
struct Lighting {
    Color ambient{0.4f, 0.4f, 0.45f, 1}; // that comes from above
    Color bounce{0.4f, 0.4f, 0.45f, 1};  // that the ground throws back
    Color sun{0.75f, 0.73f, 0.65f, 1};
    Vector3 sunFrom{-0.36f, 0.61f, -0.7f}; // where it stands
    Color shadow{0.62f, 0.68f, 0.82f, 1};  // what is left of the ground's colour in it

    // What is far away takes the colour of the air, and so does the sky down at the horizon.
    Color air{0.8f, 0.88f, 0.92f, 1};
    Color sky{0, 0, 0, 0}; // higher up; as it is, that of the camera's background
    float clearTo = 0;     // metres from the camera: up to here nothing does
    float lostFrom = 0;    // from here on everything does; 0 for clear air everywhere, without a sky

    static Lighting now; // whatever is drawn stands in it

    void authored(Authored& fields);
};

} // namespace game
