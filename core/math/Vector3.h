#pragma once

namespace game {

// A position, direction or scale. y is up, the ground is x/z, forward is +z.
struct Vector3 {
    float x = 0;
    float y = 0;
    float z = 0;
};

// Vectors closer than about 1e-5 are equal.
inline bool operator==(const Vector3& a, const Vector3& b) {
    const double x = a.x - b.x, y = a.y - b.y, z = a.z - b.z;
    return x * x + y * y + z * z < 9.99999943962493e-11;
}

} // namespace game
