#pragma once

#include <cstdint>

namespace game {

// What an entity blocks of its world's grid.
class IDynamicCollider {
public:
    virtual ~IDynamicCollider() = default;
    virtual bool isMovable(int32_t gx, int32_t gy) const = 0;
};

} // namespace game
