#pragma once

#include <string>

#include "core/math/Vector3.h"

namespace game {

// A place of a field where an NPC stands or something special is: a shop, a warp, an area to start in.
class NpcPointData {
public:
    std::string id;
    Vector3 pos;
};

} // namespace game
