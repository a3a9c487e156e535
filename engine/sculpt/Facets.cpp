/*
 * Turns indexed triangles into vertices with normals and appends them to a shape. A first pass
 * drops triangles without area and notes which faces touch each corner; a second one works out a
 * normal for each remaining triangle corner and reuses a vertex where both corner and normal
 * agree.
 */
#include "engine/sculpt/Facets.h"

#include <array>
#include <cmath>
#include <map>
#include <numbers>

namespace game {

void Facets::addTo(Shape& shape, std::vector<uint32_t>& list, float crease, bool glows, uint16_t bone) const {
    std::vector<Vector3> faces; // their normals, as long as they are large
    std::vector<std::vector<uint32_t>> around(corners.size());
    std::vector<uint32_t> kept;
    for (std::size_t i = 0; i < triangles.size(); i += 3) {
        const uint32_t a = triangles[i], b = triangles[i + 1], c = triangles[i + 2];
        const Vector3 normal = Vector3::Cross(corners[b] - corners[a], corners[c] - corners[a]);
        if (normal.sqrMagnitude() < 1e-12f) continue; // no more than a line
        for (const uint32_t each : {a, b, c}) around[each].push_back(static_cast<uint32_t>(faces.size()));
        faces.push_back(normal);
        kept.insert(kept.end(), {a, b, c});
    }
    // A crease of 60 gives 0.5 - 0.001 = 0.499; the slack keeps faces that meet at just that angle
    // round in spite of rounding.
    const float sharp = std::cos(crease * std::numbers::pi_v<float> / 180) - 0.001f;
    std::map<std::array<int32_t, 4>, uint32_t> known; // vertices by corner and normal
    for (std::size_t i = 0; i < kept.size(); ++i) {
        const uint32_t corner = kept[i];
        const Vector3 own = Vector3::Normalize(faces[i / 3]);
        Vector3 normal;
        for (const uint32_t each : around[corner]) {
            // The sum takes normals at full length, so larger faces weigh more.
            if (Vector3::Dot(own, Vector3::Normalize(faces[each])) >= sharp) normal += faces[each];
        }
        normal = glows ? Vector3() : Vector3::Normalize(normal);
        // Hundredths are enough to tell normals apart, so rounding noise makes no extra vertices.
        const auto rough = [](float part) { return static_cast<int32_t>(std::lround(part * 100)); };
        const auto [at, isNew] = known.try_emplace(
            {static_cast<int32_t>(corner), rough(normal.x), rough(normal.y), rough(normal.z)},
            static_cast<uint32_t>(shape.vertices.size()));
        if (isNew) {
            shape.vertices.push_back(corners[corner]);
            shape.normals.push_back(normal);
            shape.colors.push_back(colors[colors.size() > 1 ? corner : 0]);
            shape.weights.push_back({{bone}, {1}});
        }
        list.push_back(at->second);
    }
}

} // namespace game
