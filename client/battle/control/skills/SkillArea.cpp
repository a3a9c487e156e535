/*
 * Works out the ground that a skill covers, as an outline for a line and a surface for a mesh. The
 * choice of shape starts at what the skill shoots and falls back to the skill's own range type;
 * the sizes then go to the circle, box or arc builder. Circles and arcs share one way to place rim
 * points and one way to fill them with triangles. Points are relative to the caster's side of the
 * area, with z ahead.
 */
#include "client/battle/control/skills/SkillArea.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "core/math/MathHelper.h"
#include "data/skills/SkillData.h"
#include "data/skills/SkillProjectileFireData.h"
#include "data/skills/projectiles/ProjectileData.h"

namespace game {

// Angle 0 lies straight ahead on z and angles grow towards x: a quarter turn at radius 2 gives x
// 2, z 0.
static Vector3 onRim(float angle, float radius, float height) {
    return {std::sin(angle) * radius, height, std::cos(angle) * radius};
}

float SkillArea::CalcUv(const Vector3& pos, float maxDist) {
    // Height does not count. The point x 3, z 4 with a maxDist of 10 gives 0.5, points beyond the
    // distance stay at 1, and a distance of zero gives 0 instead of a division by zero.
    return maxDist > 0 ? MathHelper::Clamp01(std::hypot(pos.x, pos.z) / maxDist) : 0;
}

// Triangles from a middle to all parts of a rim. The last one has no width.
static Shape fan(const std::vector<Vector3>& rim, float radius, float height) {
    Shape made;
    made.vertices = rim;
    for (const Vector3& each : rim) {
        const float away = SkillArea::CalcUv(each, radius);
        made.textureCoordinates.emplace_back(away, away);
    }
    // The middle goes in behind the rim, so the rim points keep their indices and the middle's
    // index equals their count.
    const auto middle = static_cast<uint32_t>(rim.size());
    made.vertices.emplace_back(0, height, 0);
    made.textureCoordinates.emplace_back(0, 0);
    auto& triangles = made.triangles.emplace_back();
    // In the last round i + 1 is the middle itself, which is why that triangle is flat; the index
    // still stays inside the vertices.
    for (uint32_t i = 0; i < middle; ++i) triangles.insert(triangles.end(), {middle, i, i + 1});
    made.updateBounds();
    return made;
}

SkillArea SkillArea::circle(int32_t parts, float radius, float height) {
    if (parts <= 0) return {};
    std::vector<Vector3> rim;
    // One point more than there are parts: the last angle is a whole turn, which closes the
    // outline. 36 parts make 37 points.
    for (int32_t i = 0; i <= parts; ++i) {
        const float part = static_cast<float>(i) / static_cast<float>(parts);
        rim.push_back(onRim(2 * std::numbers::pi_v<float> * part, radius, height));
    }
    return {Kind::Circle, rim, fan(rim, radius, height)};
}

SkillArea SkillArea::box(float width, float length, float height) {
    const float side = width / 2;
    SkillArea made{Kind::Box,
                   {{-side, height, 0},
                    {-side, height, length},
                    {side, height, length},
                    {side, height, 0},
                    {-side, height, 0}},
                   {}};
    // The fifth outline point only closes the line, so the surface takes the four corners without
    // it.
    made.surface.vertices.assign(made.outline.begin(), made.outline.end() - 1);
    made.surface.textureCoordinates = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
    made.surface.triangles = {{0, 1, 2, 3, 0, 2}};
    made.surface.updateBounds();
    return made;
}

SkillArea SkillArea::arc(int32_t parts, float radius, float angle, float height) {
    if (parts <= 0) return {};
    const float whole = angle * std::numbers::pi_v<float> / 180;
    SkillArea made{Kind::Arc, {}, {}};
    // The straight sides get points at every fifth of the radius, so that they too can follow
    // uneven ground. The full radius is left out, since the rim supplies it.
    for (const float way : {0.0f, 0.2f, 0.4f, 0.6f, 0.8f}) {
        made.outline.push_back(onRim(-whole / 2, radius * way, height));
    }
    std::vector<Vector3> rim;
    for (int32_t i = 0; i <= parts; ++i) {
        const float part = static_cast<float>(i) / static_cast<float>(parts);
        // Half of the angle lies on either side of straight ahead: 60 degrees in two parts give
        // rim points at -30, 0 and 30.
        rim.push_back(onRim(whole * (part - 0.5f), radius, height));
    }
    made.outline.insert(made.outline.end(), rim.begin(), rim.end());
    for (const float way : {0.6f, 0.4f, 0.2f, 0.0f}) {
        made.outline.push_back(onRim(whole / 2, radius * way, height));
    }
    made.surface = fan(rim, radius, height);
    return made;
}

SkillArea SkillArea::of(const SkillData& skill, int32_t parts, float height) {
    const ProjectileData* const shot = skill.projectile ? skill.projectile->projectileData.get() : nullptr;
    if (shot) {
        if (shot->ext_ArrowRain.present()) return circle(parts, shot->ext_ArrowRain->radius, height);
        if (shot->ext_MultiMissile.present()) return circle(parts, shot->ext_MultiMissile->radius, height);
        if (shot->ext_Mine.present()) return circle(parts, shot->ext_Mine->explosion_radius, height);
        if (shot->ext_TimeBomb.present()) return circle(parts, shot->ext_TimeBomb->radius, height);
    }
    if (shot && shot->ext_Pierce.present()) {
        const auto& angles = skill.projectile->angles;
        const float length = shot->ext_Pierce->pierceDist;
        if (angles.empty()) return box(shot->ext_Pierce->width, length, height);
        // Several shots spread from the smallest to the largest angle: -15, 0 and 15 make an arc
        // of 30 degrees, always centred ahead.
        const auto [least, most] = std::ranges::minmax(angles);
        return arc(parts, length, most - least, height);
    }
    switch (skill.rangeType) {
        case MonsterSkillRangeType::Arc:
            // For an arc the width holds the radius and the height holds the degrees.
            return arc(parts, skill.applyAreaWidth, skill.applyAreaHeight, height);
        case MonsterSkillRangeType::MultiTargetInBox:
            return box(skill.applyAreaWidth, skill.applyAreaHeight, height);
        case MonsterSkillRangeType::MultiTargetInCircle:
            return circle(parts, skill.applyAreaWidth, height);
        case MonsterSkillRangeType::SingleTarget:
            break;
    }
    return {};
}

} // namespace game
