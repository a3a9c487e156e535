#pragma once

#include <cstdint>
#include <string>

#include "core/text/Format.h"

namespace game {

// What the pool keeps, for developers.
struct PooledCount {
    int32_t containers = 0;
    int32_t totalObj = 0; // parked copies in all containers
    int32_t materials = 0;

    std::string ToString() const { return format("c:{0} to:{1} mat:{2}", containers, totalObj, materials); }
};

} // namespace game
