#include "core/values/Vec3.h"

#include <vector>

#include "core/math/Quaternion.h"
#include "core/math/Vector3.h"
#include "core/text/Format.h"
#include "core/text/TextUtil.h"
#include "sync/ISynchronizer.h"

namespace game {

Maybe<Vec3> Vec3::Parse(std::string_view text, const Maybe<Vec3>& defaultValue) {
    const std::vector<std::string_view> parts = split(text, ';');
    if (parts.size() != 3) return defaultValue;
    return Vec3{parse<float>(parts[0]), parse<float>(parts[1]), parse<float>(parts[2])};
}

Vector3 Vec3::ToVector3() const {
    return {x, y, z};
}

Quaternion Vec3::ToQuat() const {
    return Quaternion::Euler(x, y, z);
}

std::string Vec3::ToString() const {
    return format("({0},{1},{2})", x, y, z);
}

void Vec3::sync(ISynchronizer& s) {
    s.sync("x", x);
    s.sync("y", y);
    s.sync("z", z);
}

} // namespace game
