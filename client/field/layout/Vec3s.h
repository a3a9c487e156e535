#pragma once

#include "core/containers/Maybe.h"
#include "core/math/Vector3.h"
#include "core/values/Vec3.h"

namespace game {

// Places as the rows of fields have them.

inline Vec3 toVec3(const Vector3& place) {
    return {place.x, place.y, place.z};
}
inline List<Vec3> toVec3s(const List<Vector3>& places) { // absent for an absent one
    List<Vec3> all;
    if (places.present()) all.edit();
    for (const Vector3& each : places) all.edit().push_back(toVec3(each));
    return all;
}

} // namespace game
