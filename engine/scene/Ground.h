#pragma once

#include <functional>

#include "core/math/Vector3.h"

namespace game {

// The hills that players see. Whatever walks, flies or lies there goes by them, also what is drawn on the
// ground.
struct Ground {
    // How high it is at a place; none for a scene without a ground.
    inline static std::function<float(float x, float z)> height;

    // The place on it below or above another one. That itself where there is no ground.
    static Vector3 below(const Vector3& place) {
        return height ? Vector3(place.x, height(place.x, place.z), place.z) : place;
    }
};

} // namespace game
