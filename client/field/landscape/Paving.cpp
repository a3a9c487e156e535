/*
 * Decides which places around a well are paved, and lays flat, uneven stones there. addSlabs puts
 * up to four stones into a cell and asks isPaved for the middle of each, so a stone lies there
 * whole or not at all. Plants.cpp works out the same edge in a function of its own, so the two
 * agree only while their numbers match.
 */
#include "client/field/landscape/Paving.h"

#include <cmath>

#include "client/field/landscape/Chance.h"
#include "client/field/landscape/Land.h"
#include "core/math/ToInteger.h"
#include "engine/sculpt/Colors.h"

namespace game {

bool isPaved(const FieldDrawing& drawing, float x, float z) {
    const int column = toInteger<int>(std::floor(x)), row = toInteger<int>(std::floor(z));
    constexpr int reach = 5;
    const float most = 3.6f + 1.4f * drift(x / 1.5f, z / 1.5f, 30);
    for (int dz = -reach; dz <= reach; ++dz) {
        for (int dx = -reach; dx <= reach; ++dx) {
            // With drift up to 1 the limit is 5 m, and the middle of a cell 6 columns away is at
            // least 5.5 m off, so a reach of 5 is enough.
            if (drawing.at(column + dx, row + dz) == 'W' &&
                std::hypot(static_cast<float>(column + dx) + 0.5f - x,
                           static_cast<float>(row + dz) + 0.5f - z) < most)
                return true;
        }
    }
    return false;
}

void addSlabs(Shape& shape, const FieldDrawing& drawing, int x, int z) {
    constexpr int corners = 6;
    for (int i = 0; i < 4; ++i) {
        const float px =
            static_cast<float>(x) + (i % 2 ? 0.75f : 0.25f) + 0.2f * (chance(x, z, 31 + i) - 0.5f);
        const float pz =
            static_cast<float>(z) + (i < 2 ? 0.25f : 0.75f) + 0.2f * (chance(x, z, 41 + i) - 0.5f);
        if (chance(x, z, 51 + i) < 0.1f || !isPaved(drawing, px, pz)) continue;
        const Color color = mix(rgb(0xB9AF9C), rgb(0xD3CCBC), chance(x, z, 61 + i));
        const float size = 0.21f + 0.08f * chance(x, z, 71 + i);
        const auto rim = [&](int corner) {
            const float turn =
                6.2832f * (static_cast<float>(corner) + chance(x + corner, z + i, 81) * 0.6f) / corners;
            return Land::placeAt(px + std::sin(turn) * size * 1.15f, pz + std::cos(turn) * size) +
                   Vector3(0, 0.035f, 0);
        };
        // A fan from the first corner, which needs no closing one: rim(6) would take another
        // chance and miss rim(0).
        for (int corner = 1; corner + 1 < corners; ++corner)
            addFacet(shape, rim(0), rim(corner), rim(corner + 1), color);
    }
}

} // namespace game
