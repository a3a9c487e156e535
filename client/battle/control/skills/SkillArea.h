#pragma once

#include <cstdint>

#include "engine/scene/Mesh.h"

namespace game {

class SkillData;

// The ground that a skill covers, flat and level: as the object sees it that lies there, with z ahead.
struct SkillArea {
    enum class Kind { None, Circle, Box, Arc };

    Kind kind = Kind::None;
    std::vector<Vector3> outline; // ends where it began
    Shape surface;                // seen from above

    // Each makes an area of that size. A round line has so many parts; without any there is no area.
    static SkillArea circle(int32_t parts, float radius, float height);
    static SkillArea box(float width, float length, float height);
    // An open fan ahead, of so many degrees.
    static SkillArea arc(int32_t parts, float radius, float angle, float height);

    // The area that a skill strikes. A skill with a single target has none, unless what it shoots spreads.
    static SkillArea of(const SkillData& skill, int32_t parts, float height);
    // How far a point lies from the middle, 0 to 1.
    static float CalcUv(const Vector3& pos, float maxDist);
};

} // namespace game
