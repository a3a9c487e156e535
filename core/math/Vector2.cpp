/*
 * Computes the hash, angle, step and text of vectors in a plane, leaving a step to Vector3 unless
 * it is negative and there is a way to go.
 */
#include "core/math/Vector2.h"

#include "core/generic/Exception.h"
#include "core/math/FloatHash.h"
#include "core/math/MathHelper.h"
#include "core/text/Format.h"

namespace game {

float& Vector2::operator[](int32_t index) {
    switch (index) {
        case 0:
            return x;
        case 1:
            return y;
        default:
            throw ArgumentException("Invalid Vector2 index!");
    }
}

int32_t Vector2::GetHashCode() const {
    // The shift makes the order count: without it, swapping x and y would give the same hash.
    return floatHash(x) ^ (floatHash(y) << 2);
}

float Vector2::Angle(const Vector2& from, const Vector2& to) {
    // Unlike for a Vector3, the product is formed in double.
    const float lengths = static_cast<float>(std::sqrt(double{from.sqrMagnitude()} * to.sqrMagnitude()));
    if (lengths < kEpsilonNormalSqrt) return 0;
    return MathHelper::Acos(MathHelper::Clamp(Dot(from, to) / lengths, -1.0f, 1.0f)) * MathHelper::Rad2Deg;
}

Vector2 Vector2::MoveTowards(const Vector2& current, const Vector2& target, float maxDistanceDelta) {
    const Vector2 way = target - current;
    // Vector3 compares squared steps, so it would take -5 over a way of 5 for an arrival. From (0,
    // 0) towards (3, 4), a step of -5 gives (-3, -4) below.
    if (maxDistanceDelta >= 0 || way.sqrMagnitude() == 0) {
        return Vector3::MoveTowards(current, target, maxDistanceDelta);
    }
    return current + way / std::sqrt(way.sqrMagnitude()) * maxDistanceDelta;
}

std::string Vector2::ToString(std::string_view numberFormat) const {
    return format("({0}, {1})", Decimal(x).text(numberFormat), Decimal(y).text(numberFormat));
}

} // namespace game
