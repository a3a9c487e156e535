#pragma once

#include <vector>

#include "core/values/Color.h"

namespace game {

class Authored;

// How a gauge shows what is more than it can hold: it fills anew, in the next colour.
struct SetStateColor {
    float maxGauge = 100;           // how much fills it
    std::vector<Color> stateColors; // one for each round, then the first again; none for that of the template

    void authored(Authored& fields);
};

} // namespace game
