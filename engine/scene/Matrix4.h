#pragma once

#include <array>

#include "core/math/Vector3.h"

namespace game {

class SceneObject;

// Four rows of four numbers that map points, also those of a camera's view.
struct Matrix4 {
    std::array<std::array<float, 4>, 4> rows{{{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}, {0, 0, 0, 1}}};

    // From an object's own space to the world.
    static Matrix4 worldOf(const SceneObject& object);

    friend Matrix4 operator*(const Matrix4& a, const Matrix4& b); // b first, then a
    // One without an inverse gives zeros.
    Matrix4 inverse() const;

    // Divided by the last row, as pictures need it.
    Vector3 project(const Vector3& point) const;
    // The first three rows alone.
    Vector3 move(const Vector3& point) const;

    bool operator==(const Matrix4&) const = default;
};

} // namespace game
