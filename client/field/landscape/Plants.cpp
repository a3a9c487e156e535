/*
 * Strews small things over the ground of one cell: slabs, grass, flowers or a pebble through
 * addPlants, and slabs, crystals or rubble through addRubble. Both draw a place in the cell from
 * chance and compare further chances with limits, many of which drift shifts from patch to patch.
 * isOpen keeps plants, crystals and the middle of the rubble away from water and the path. The
 * triangles are appended to the caller's Shape through addFacet, and grassAt gives the density of
 * the grass by the same rules that addPlants follows.
 */
#include "client/field/landscape/Plants.h"

#include <algorithm>
#include <cmath>

#include "client/field/landscape/Chance.h"
#include "client/field/landscape/Land.h"
#include "core/math/ToInteger.h"
#include "engine/sculpt/Colors.h"

namespace game {

// Seen from both sides, and in the light of the ground.
static void addBlade(Shape& shape, const Vector3& left, const Vector3& tip, const Vector3& right,
                     const Color& color) {
    addFacet(shape, left, tip, right, color);
    addFacet(shape, right, tip, left, color);
    // The last six normals belong to the two facets just added. They are replaced after both
    // calls, because addFacet gives each facet the normal of its own side.
    for (std::size_t i = shape.normals.size() - 6; i < shape.normals.size(); ++i)
        shape.normals[i] = Vector3::up;
    // Counted from the end, the tip is the second and the fifth corner, as the order is left, tip,
    // right, right, tip, left.
    for (const std::size_t tipAt : {2, 5}) shape.colors[shape.colors.size() - tipAt] = shade(color, 1.25f);
}

static void addGrass(Shape& shape, const Vector3& foot, int x, int z) {
    const Color color = mix(rgb(0x487C31), rgb(0x91AC50), chance(x, z, 26));
    const float turn = chance(x, z, 25) * 6.28f;
    const Vector3 across(std::cos(turn), 0, std::sin(turn)), along(-across.z, 0, across.x);
    for (int i = -1; i <= 1; ++i) {
        const auto side = static_cast<float>(i);
        const Vector3 root = foot + across * (side * 0.1f);
        const Vector3 tip = root + across * (side * 0.11f) + along * (i == 0 ? -0.05f : 0.05f) +
                            Vector3::up * (0.2f + 0.14f * chance(x, z, 31 + i));
        addBlade(shape, root - across * 0.04f, tip, root + across * 0.04f, color);
    }
}

static void addFlowers(Shape& shape, const Vector3& foot, int x, int z) {
    constexpr Color colors[] = {rgb(0xFFFFFF), rgb(0xFFD23F), rgb(0xF48FB1), rgb(0x9FA8F4)};
    // At most 3.99, so even a chance of 1 stays at the last of the four colours.
    const Color& color = colors[static_cast<int>(chance(x, z, 27) * 3.99f)];
    for (int i = 0; i < 3; ++i) {
        const float angle = static_cast<float>(i) * 2.1f, high = 0.18f + 0.05f * static_cast<float>(i);
        const Vector3 root = foot + Vector3(std::sin(angle), 0, std::cos(angle)) * 0.2f;
        const Vector3 head = root + Vector3::up * high;
        const Vector3 thin(0.014f, 0, 0);
        addBlade(shape, root - thin, head, root + thin, rgb(0x4F8F3A));
        constexpr int petals = 5;
        const auto rim = [&](int j) {
            const float turn = 6.2832f * static_cast<float>(j) / petals;
            return head + Vector3(std::sin(turn) * 0.08f, 0.015f, std::cos(turn) * 0.08f);
        };
        // The middle lies 0.025 above the rim, so the petals form a flat cone. At j = 4, rim(5)
        // has made a full turn and closes it.
        for (int j = 0; j < petals; ++j)
            addFacet(shape, head + Vector3(0, 0.04f, 0), rim(j), rim(j + 1), color);
    }
}

static void addPebble(Shape& shape, const Vector3& foot, float size, const Color& color) {
    const Vector3 top = foot + Vector3(0, size * 0.8f, 0);
    constexpr int corners = 5;
    const auto rim = [&](int i) {
        const float turn = 6.2832f * static_cast<float>(i) / corners;
        return foot + Vector3(std::sin(turn) * size * 1.3f, 0, std::cos(turn) * size);
    };
    // A cone without an underside, which the ground hides: both callers sink the foot by 0.02.
    for (int i = 0; i < corners; ++i) addFacet(shape, top, rim(i), rim(i + 1), color);
}

constexpr Color pebble = rgb(0xBDB8AE);

static bool isOpen(const FieldDrawing& drawing, const FieldWay& way, float x, float z) {
    const int column = toInteger<int>(std::floor(x)), row = toInteger<int>(std::floor(z));
    // Character and water are judged for the whole cell but the path for the exact place, so the
    // open ground can end in the middle of a cell.
    return drawing.at(column, row) == '0' && drawing.share(column, row, "~", 2) == 0 &&
           way.distance(x, z) >= 1.6f;
}

// Whether the drawing has that character nearer than so many metres.
static bool isBeside(const FieldDrawing& drawing, float x, float z, char what, float most) {
    const int column = toInteger<int>(std::floor(x)), row = toInteger<int>(std::floor(z));
    // Rounding up is enough: for 3.6 the search covers 4 cells to each side, and the middle of the
    // next one is at least 4.5 m away.
    const int reach = toInteger<int>(std::ceil(most));
    for (int dz = -reach; dz <= reach; ++dz) {
        for (int dx = -reach; dx <= reach; ++dx) {
            if (drawing.at(column + dx, row + dz) == what &&
                std::hypot(static_cast<float>(column + dx) + 0.5f - x,
                           static_cast<float>(row + dz) + 0.5f - z) < most)
                return true;
        }
    }
    return false;
}

// Whether the ground is paved there, as it is around wells. The edge of the pavement is uneven.
static bool isPaved(const FieldDrawing& drawing, float x, float z) {
    // Paving.cpp uses the same numbers, which must stay alike for both to agree on the edge.
    return isBeside(drawing, x, z, 'W', 3.6f + 1.4f * drift(x / 1.5f, z / 1.5f, 30));
}

// Whether an old flagstone is left there, as around standing stones: ever fewer further away.
static bool isRuin(const FieldDrawing& drawing, float x, float z) {
    // At 3 m from a stone the drift must exceed (3 - 0.8) / 3.4 = 0.65 for a slab to lie there.
    // Beyond 4.2 m there is none as long as drift stays within 1.
    return isBeside(drawing, x, z, 'I', 0.8f + 3.4f * drift(x / 1.2f, z / 1.2f, 38));
}

// Flat stones with gaps between them, of which none is like its neighbour, in a square metre: those for whose
// middle `lies` is true.
template <class Lies>
static void addSlabs(Shape& shape, int x, int z, const Color& color, const Lies& lies) {
    constexpr int corners = 6;
    for (int i = 0; i < 4; ++i) {
        const float px =
            static_cast<float>(x) + (i % 2 ? 0.75f : 0.25f) + 0.2f * (chance(x, z, 31 + i) - 0.5f);
        const float pz =
            static_cast<float>(z) + (i < 2 ? 0.25f : 0.75f) + 0.2f * (chance(x, z, 41 + i) - 0.5f);
        // Asked for the middle of the slab, so that none is cut off at the edge.
        if (chance(x, z, 51 + i) < 0.1f || !lies(px, pz)) continue;
        const float size = 0.21f + 0.08f * chance(x, z, 71 + i);
        const auto rim = [&](int corner) {
            const float turn =
                6.2832f * (static_cast<float>(corner) + chance(x + corner, z + i, 81) * 0.6f) / corners;
            return Land::placeAt(px + std::sin(turn) * size * 1.15f, pz + std::cos(turn) * size) +
                   Vector3(0, 0.035f, 0);
        };
        for (int corner = 1; corner + 1 < corners; ++corner)
            addFacet(shape, rim(0), rim(corner), rim(corner + 1),
                     shade(color, 0.88f + 0.16f * chance(x, z, 61 + i)));
    }
}

float grassAt(const FieldDrawing& drawing, const FieldWay& way, float x, float z) {
    // 0 where no grass may grow. The same drift is the density that addPlants compares its chance
    // with.
    return isOpen(drawing, way, x, z) && !isPaved(drawing, x, z) ? drift(x / 5, z / 5, 24) : 0;
}

void addPlants(Shape& shape, const FieldDrawing& drawing, const FieldWay& way, int x, int z, bool hasTufts) {
    const float px = static_cast<float>(x) + chance(x, z, 21), pz = static_cast<float>(z) + chance(x, z, 22);
    if (drawing.at(x, z) == '0' && isPaved(drawing, px, pz)) {
        const auto isSquare = [&](float atX, float atZ) { return isPaved(drawing, atX, atZ); };
        return addSlabs(shape, x, z, rgb(0xD3CCBC), isSquare);
    }
    if (!isOpen(drawing, way, px, pz)) return;
    if (isRuin(drawing, px, pz)) {
        const auto isLeft = [&](float atX, float atZ) { return isRuin(drawing, atX, atZ); };
        return addSlabs(shape, x, z, rgb(0xA3A99A), isLeft);
    }
    const Vector3 foot = Land::placeAt(px, pz) - Vector3(0, 0.02f, 0);
    const float kind = chance(x, z, 23);
    // One number decides, so a cell gets at most one of these. Without tufts this branch is still
    // taken, which keeps flowers and pebbles out of the places meant for grass.
    if (kind < grassAt(drawing, way, px, pz) * 0.6f) {
        if (hasTufts) addGrass(shape, foot, x, z);
    } else if (kind > 0.98f - 0.12f * std::max(0.0f, drift(px / 5, pz / 5, 36) -
                                                         0.45f)) { // some places are full of them
        // Tested before the pebbles and so first where the ranges overlap: a drift of 0.7 lowers
        // the limit to 0.95, a drift of 1 to 0.914.
        addFlowers(shape, foot, x, z);
    } else if (kind > 0.9f && kind < 0.925f) {
        addPebble(shape, foot, 0.09f + 0.06f * chance(x, z, 28), pebble);
    }
}

// Three spikes side by side, as bright as can be.
static void addCrystals(Shape& shape, const Vector3& foot, int x, int z, const Color& color) {
    // Marks where the normals of the crystals begin, so that the loop at the end leaves those of
    // the ground before them as they are.
    const std::size_t before = shape.normals.size();
    for (int i = 0; i < 3; ++i) {
        const float angle = 6.2832f * (chance(x, z, 31) + static_cast<float>(i) / 3);
        const Vector3 away(std::sin(angle), 0, std::cos(angle));
        const Vector3 root = foot + away * 0.14f;
        const Vector3 tip = root + away * 0.1f + Vector3::up * (0.32f + 0.36f * chance(x, z, 34 + i));
        constexpr int sides = 4;
        const auto rim = [&](int side) {
            const float turn = 6.2832f * static_cast<float>(side) / sides;
            return root + Vector3(std::sin(turn), 0.5f, std::cos(turn)) * 0.13f;
        };
        // The normals are cleared below and cannot tell the sides apart, so each side gets a
        // brightness of its own, from 0.72 to 1.14.
        for (int side = 0; side < sides; ++side)
            addFacet(shape, tip, rim(side), rim(side + 1),
                     shade(color, 0.72f + 0.14f * static_cast<float>(side)));
    }
    for (std::size_t i = before; i < shape.normals.size(); ++i) shape.normals[i] = {};
}

void addRubble(Shape& shape, const FieldDrawing& drawing, const FieldWay& way, int x, int z,
               const Soil& soil) {
    const float px = static_cast<float>(x) + chance(x, z, 21), pz = static_cast<float>(z) + chance(x, z, 22);
    if (soil.cliffs == Cliffs::Walls && drawing.at(x, z) == '0') {
        const auto isLeft = [](float atX, float atZ) { return drift(atX / 3, atZ / 3, 33) > 0.42f; };
        // Does not return, so rubble may still lie among the slabs; crystals below end the cell
        // instead.
        addSlabs(shape, x, z, mix(soil.high, {1, 1, 1, 1}, 0.16f), isLeft);
    } else if (soil.shine.a > 0 && chance(x, z, 37) > 0.975f && isOpen(drawing, way, px, pz)) {
        return addCrystals(shape, Land::placeAt(px, pz), x, z, soil.shine);
    }
    const float much = drift(px / 4, pz / 4, 24); // it lies in patches
    // At a drift of 0.5 the chance must not exceed 0.175, so stones gather where the drift is
    // high.
    if (chance(x, z, 23) > 0.35f * much || !isOpen(drawing, way, px, pz)) return;
    const Color color = pebble * soil.rock;
    float size = 0.1f + 0.16f * chance(x, z, 28);
    // Each is 0.6 of the one before, such as 0.2, 0.12 and 0.072. The first lies on the place
    // itself, the two others 0.45 m from it.
    for (int i = 0; i < 3; ++i, size *= 0.6f) { // the smaller ones beside the first
        const float angle = 6.2832f * chance(x, z, 31 + i), away = i == 0 ? 0 : 0.45f;
        const Vector3 foot = Land::placeAt(px + std::sin(angle) * away, pz + std::cos(angle) * away);
        addPebble(shape, foot - Vector3(0, 0.02f, 0), size, shade(color, 0.8f + 0.3f * chance(x, z, 34 + i)));
    }
}

} // namespace game
