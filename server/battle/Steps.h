#pragma once

#include "core/math/Vector3.h"

namespace game {

class Monster;

// How far a client may set its character from where the server has it, by the way round the walls. Both let
// it walk, so that is little but for what the network holds up: after some seconds in which nothing at all
// was heard of the client so much of its way at once, and half of its speed in the long run.
class Steps {
public:
    bool allow(const Monster& unit, const Vector3& place, double heldUp); // counts it: see Connection::heldUp

private:
    double metres_ = 0; // gone lately
    double held_ = 0;   // metres of its way that were held up lately
    double burst_ = 0;  // metres of a moment: many small leaps are one
    double at_ = 0;     // FrameLoop::time
    Vector3 last_;      // where its client has last set it
};

} // namespace game
