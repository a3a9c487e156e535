#pragma once

#include <cstdint>

#include "core/json/JsonMembers.h"

namespace game {

class ISynchronizer;

// One kind of tower on the guild battle field.
class SkyLightTowerInfo {
public:
    int32_t count = 0; // from which it counts down while it is being captured
    JSON_MEMBERS(count)

    void sync(ISynchronizer& s);
};

} // namespace game
