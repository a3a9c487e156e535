#pragma once

#include <cstdint>

#include "core/math/Vector3.h"

namespace game {

// Places for the units of a team: a square spiral around the first one, clockwise as seen from above.
class BalanceGrid {
public:
    float width = 3, height = 3; // metres from one place to the next, along x and z

    explicit BalanceGrid(const Vector3& start) : currentPos_(start) {}
    Vector3 GetPos(); // the next one; first the start itself

private:
    Vector3 currentPos_;
    int32_t direction_ = 0; // of the four
    int32_t currentDirCount_ = 1, maxDirCount_ = 1;
    bool hasTurned_ = false; // two sides have the same length
    bool isFirst_ = true;
};

} // namespace game
