#pragma once

#include "core/math/Vector3.h"

namespace game {

class Monster;

// Decides how far a client may set its character from the place where the server has it. Both let the
// character walk in the same way, so only delays of the network should make a difference. After some seconds
// without any message the client may be ahead by the way of that time. In the long run its corrections may
// add up to half of the character's speed. The distance is that of the way round the walls.
class Steps {
public:
    // Whether the character may be set to `place`. If so, the distance counts for the next calls. `heldUp` is
    // that of the Connection, in seconds.
    bool allow(const Monster& unit, const Vector3& place, double heldUp);

private:
    double metres_ = 0; // the sum of the distances that were allowed lately
    double held_ = 0;   // how many metres more are allowed because of late delays
    double burst_ = 0;  // the metres of the last moment, so that many small leaps count as one
    double at_ = 0;     // when it was last asked, by FrameLoop::time
    Vector3 last_;      // where the client has last set its character
};

} // namespace game
