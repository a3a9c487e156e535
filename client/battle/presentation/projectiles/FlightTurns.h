#pragma once

#include "core/math/Vector3.h"

namespace game {

class SceneObject;

// Turns a flying object into the direction of its flight. It turns after every third of a metre or so: on
// shorter steps it would tremble.
class FlightTurns {
public:
    void startAt(const Vector3& pos) { lastDirUpdatePos_ = pos; }
    void follow(SceneObject& flying);             // after each step
    bool hasTurned() const { return hasTurned_; } // since it was made

private:
    Vector3 lastDirUpdatePos_; // where it turned last
    bool hasTurned_ = false;
};

} // namespace game
