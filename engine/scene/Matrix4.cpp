/*
 * Builds, multiplies and inverts matrices of four rows, and sends points through them. Points
 * count as columns, so a shift stands in the last column and the product a * b applies b first.
 * move leaves out the last row, while project divides by what that row gives.
 */
#include "engine/scene/Matrix4.h"

#include "engine/objects/SceneObject.h"

namespace game {

// Sends the origin and the three unit points through the object; their differences from the origin
// become the first three columns, with turning and scale in them. This holds as long as toWorld
// keeps straight lines straight and evenly spaced.
Matrix4 Matrix4::worldOf(const SceneObject& object) {
    const Vector3 origin = object.toWorld(Vector3::zero);
    const Vector3 x = object.toWorld(Vector3::right) - origin;
    const Vector3 y = object.toWorld(Vector3::up) - origin;
    const Vector3 z = object.toWorld(Vector3::forward) - origin;
    return {
        {{{x.x, y.x, z.x, origin.x}, {x.y, y.y, z.y, origin.y}, {x.z, y.z, z.z, origin.z}, {0, 0, 0, 1}}}};
}

Matrix4 operator*(const Matrix4& a, const Matrix4& b) {
    Matrix4 result;
    for (int row = 0; row < 4; ++row) {
        for (int column = 0; column < 4; ++column) {
            float sum = 0;
            for (int i = 0; i < 4; ++i) sum += a.rows[row][i] * b.rows[i][column];
            result.rows[row][column] = sum;
        }
    }
    return result;
}

// Gauss and Jordan: what turns this one into the unit matrix turns that into the inverse.
Matrix4 Matrix4::inverse() const {
    // The left half starts as this matrix and the right half as the unit matrix. Doubles keep
    // rounding small until the end.
    std::array<std::array<double, 8>, 4> work{};
    for (int row = 0; row < 4; ++row) {
        for (int column = 0; column < 4; ++column) work[row][column] = rows[row][column];
        work[row][4 + row] = 1;
    }
    for (int at = 0; at < 4; ++at) {
        // The row with the largest number in this column comes up, which avoids dividing by zero
        // or by something tiny.
        int pivot = at;
        for (int row = at + 1; row < 4; ++row) {
            if (std::abs(work[row][at]) > std::abs(work[pivot][at])) pivot = row;
        }
        std::swap(work[at], work[pivot]);
        const double scale = work[at][at];
        // The column has nothing left to divide by, so there is no inverse.
        if (scale == 0) return {{{}}};
        for (double& each : work[at]) each /= scale;
        for (int row = 0; row < 4; ++row) {
            if (row == at) continue;
            // Kept aside because the loop below overwrites this very number in its course.
            const double factor = work[row][at];
            for (int column = 0; column < 8; ++column) work[row][column] -= factor * work[at][column];
        }
    }
    Matrix4 result;
    for (int row = 0; row < 4; ++row) {
        for (int column = 0; column < 4; ++column) {
            result.rows[row][column] = static_cast<float>(work[row][4 + column]);
        }
    }
    return result;
}

Vector3 Matrix4::move(const Vector3& point) const {
    const auto at = [&](int row) {
        const auto& r = rows[row];
        return r[0] * point.x + r[1] * point.y + r[2] * point.z + r[3];
    };
    return {at(0), at(1), at(2)};
}

Vector3 Matrix4::project(const Vector3& point) const {
    const auto& r = rows[3];
    const float w = r[0] * point.x + r[1] * point.y + r[2] * point.z + r[3];
    // A point with w = 0 has no place in the picture and becomes zero. With w = 2 the three
    // coordinates are halved.
    return w != 0 ? move(point) / w : Vector3::zero;
}

} // namespace game
