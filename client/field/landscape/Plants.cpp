#include "client/field/landscape/Plants.h"

#include <cmath>

#include "client/field/landscape/Chance.h"
#include "client/field/landscape/Land.h"
#include "client/field/landscape/Paving.h"
#include "core/math/ToInteger.h"
#include "engine/sculpt/Colors.h"

namespace game {

// Seen from both sides, and in the light of the ground.
static void addBlade(Shape& shape, const Vector3& left, const Vector3& tip, const Vector3& right,
                     const Color& color) {
    addFacet(shape, left, tip, right, color);
    addFacet(shape, right, tip, left, color);
    for (std::size_t i = shape.normals.size() - 6; i < shape.normals.size(); ++i)
        shape.normals[i] = Vector3::up;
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
    for (int i = 0; i < corners; ++i) addFacet(shape, top, rim(i), rim(i + 1), color);
}

constexpr Color pebble = rgb(0xBDB8AE);

static bool isOpen(const FieldDrawing& drawing, const FieldWay& way, float x, float z) {
    const int column = toInteger<int>(std::floor(x)), row = toInteger<int>(std::floor(z));
    return drawing.at(column, row) == '0' && drawing.share(column, row, "~", 2) == 0 &&
           way.distance(x, z) >= 1.6f;
}

float grassAt(const FieldDrawing& drawing, const FieldWay& way, float x, float z) {
    return isOpen(drawing, way, x, z) && !isPaved(drawing, x, z) ? drift(x / 5, z / 5, 24) : 0;
}

void addPlants(Shape& shape, const FieldDrawing& drawing, const FieldWay& way, int x, int z, bool hasTufts) {
    const float px = static_cast<float>(x) + chance(x, z, 21), pz = static_cast<float>(z) + chance(x, z, 22);
    if (drawing.at(x, z) == '0' && isPaved(drawing, px, pz)) return addSlabs(shape, drawing, x, z);
    if (!isOpen(drawing, way, px, pz)) return;
    const Vector3 foot = Land::placeAt(px, pz) - Vector3(0, 0.02f, 0);
    const float kind = chance(x, z, 23);
    if (kind < grassAt(drawing, way, px, pz) * 0.6f) {
        if (hasTufts) addGrass(shape, foot, x, z);
    } else if (kind > 0.965f) {
        addFlowers(shape, foot, x, z);
    } else if (kind > 0.94f) {
        addPebble(shape, foot, 0.09f + 0.06f * chance(x, z, 28), pebble);
    }
}

void addRubble(Shape& shape, const FieldDrawing& drawing, const FieldWay& way, int x, int z,
               const Color& rock) {
    const float px = static_cast<float>(x) + chance(x, z, 21), pz = static_cast<float>(z) + chance(x, z, 22);
    const float much = drift(px / 4, pz / 4, 24); // it lies in patches
    if (chance(x, z, 23) > 0.35f * much || !isOpen(drawing, way, px, pz)) return;
    const Color color = pebble * rock;
    float size = 0.1f + 0.16f * chance(x, z, 28);
    for (int i = 0; i < 3; ++i, size *= 0.6f) { // the smaller ones beside the first
        const float angle = 6.2832f * chance(x, z, 31 + i), away = i == 0 ? 0 : 0.45f;
        const Vector3 foot = Land::placeAt(px + std::sin(angle) * away, pz + std::cos(angle) * away);
        addPebble(shape, foot - Vector3(0, 0.02f, 0), size, shade(color, 0.8f + 0.3f * chance(x, z, 34 + i)));
    }
}

} // namespace game
