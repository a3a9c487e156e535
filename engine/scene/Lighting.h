#pragma once

#include "core/values/Color.h"

namespace game {

// The light that comes from everywhere.
struct Lighting {
    inline static Color ambient{0.4f, 0.4f, 0.45f, 1};
};

} // namespace game
