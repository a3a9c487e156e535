#pragma once

#include "core/math/Vector3.h"

namespace game {

class ISynchronizer;

// A place and the direction to face there. Travels with syncstr.
struct PosRot {
    Vector3 pos;
    float rot = 0; // yaw in degrees

    // Of length 1.
    Vector3 forward() const;

    void sync(ISynchronizer& s);
    bool operator==(const PosRot&) const = default;
};

} // namespace game
