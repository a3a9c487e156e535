#pragma once

#include "core/math/Vector3.h"

namespace game {

// A place that may move, such as where a projectile starts or arrives.
class IRelativePos {
public:
    virtual ~IRelativePos() = default;

    virtual Vector3 getPosition() const = 0;
    virtual void makeAbsolute() = 0; // from now on it stays where it is
};

} // namespace game
