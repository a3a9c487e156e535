/*
 * Turns the cells of a field's drawing into coloured ground triangles and a flat sheet of water,
 * appended to the Shape of the caller. For each cell addCell asks corner for its four points, cuts
 * the square in two and gives each half the colour that colorAt works out at its middle. Corners
 * depend on their position alone, so neighbouring cells meet without gaps in whatever order they
 * are added. The constructor gathers standing stones and camps beforehand, because colorAt
 * measures distances to them.
 */
#include "client/field/landscape/Land.h"

#include <algorithm>
#include <cmath>

#include "client/field/landscape/Chance.h"
#include "engine/sculpt/Colors.h"

namespace game {

// With drift between 0 and 1 the meadow stays within 0.3 of zero, so this lies just below its
// deepest hollow, and water shows where corner has sunk the ground.
constexpr float waterLevel = -0.33f;

void addFacet(Shape& shape, const Vector3& a, const Vector3& b, const Vector3& c, const Color& color) {
    const Vector3 normal = Vector3::Normalize(Vector3::Cross(b - a, c - a));
    if (shape.triangles.empty()) shape.triangles.resize(1);
    for (const Vector3& corner : {a, b, c}) {
        shape.triangles[0].push_back(static_cast<uint32_t>(shape.vertices.size()));
        shape.vertices.push_back(corner);
        shape.normals.push_back(normal);
        shape.colors.push_back(color);
    }
}

// Drawing and way are kept as references and must outlive the Land, while the soil is copied.
Land::Land(const FieldDrawing& drawing, const FieldWay& way, const Soil& soil)
    : drawing_(drawing), way_(way), soil_(soil) {
    for (int z = 0; z < drawing.height(); ++z) {
        for (int x = 0; x < drawing.width(); ++x) {
            const char kind = drawing.at(x, z);
            if (kind != 'I' && kind != 'A' && kind != 'F') continue;
            const FieldDrawing::Block block = drawing.blockAt(x, z);
            if (!block.empty()) (kind == 'I' ? stones_ : camp_).push_back(block);
        }
    }
}

// 1 on one of them, 0 from so many metres around them on.
float Land::nearness(const std::vector<FieldDrawing::Block>& things, const Vector3& place, float reach) {
    float most = 0;
    for (const FieldDrawing::Block& each : things) {
        // A quarter of both sides together is the mean half side: 1 m for a block of 2 by 2. So
        // 2.5 m from its middle counts as 1.5 m away, and a reach of 3 gives 0.5.
        const float away = std::hypot(place.x - each.middleX(), place.z - each.middleZ()) -
                           static_cast<float>(each.width + each.height) / 4;
        most = std::max(most, 1 - away / reach);
    }
    return std::min(most, 1.0f);
}

float Land::heightAt(float x, float z) {
    return (drift(x / 9, z / 9, 5) - 0.5f) * 0.5f + (drift(x / 3.5f, z / 3.5f, 6) - 0.5f) * 0.1f;
}

Vector3 Land::corner(int x, int z) const {
    // Beside water the corners keep to the grid; elsewhere they move by at most a quarter metre
    // each way, so neighbours cannot swap places.
    const float water = drawing_.share(x, z, "~", 1), shift = water > 0 ? 0 : 0.5f;
    const float px = static_cast<float>(x) + (chance(x, z, 1) - 0.5f) * shift;
    const float pz = static_cast<float>(z) + (chance(x, z, 2) - 0.5f) * shift;
    // Squared below, so that the land rises gently at first: 7 m outside gives 0.25 * 3 = 0.75 m,
    // and from 14 m on it stays at 3 m.
    const float hill = std::min(drawing_.beyond(static_cast<float>(x), static_cast<float>(z)) / 14, 1.0f);
    return {px, heightAt(px, pz) - water * 1.1f + hill * hill * 3, pz};
}

void Land::addCell(Shape& shape, int x, int z) const {
    const Vector3 a = corner(x, z), b = corner(x, z + 1), c = corner(x + 1, z + 1), d = corner(x + 1, z);
    const bool other = chance(x, z, 3) < 0.5f; // which way it is halved
    const Vector3 &first = other ? c : d, &second = other ? a : b;
    addFacet(shape, a, b, first, colorAt((a + b + first) / 3, x, z, 0));
    addFacet(shape, second, c, d, colorAt((second + c + d) / 3, x, z, 1));
    if (drawing_.share(x, z, "~", 2) > 0) addWater(shape, x, z);
}

// A calm colour, lighter and darker in patches. Beside what stands there it is in the shade, which binds
// both, and around standing stones in the light of their signs.
Color Land::colorAt(const Vector3& place, int x, int z, int face) const {
    const float patch = std::clamp(drift(place.x / 7, place.z / 7, 11) * 1.5f - 0.25f, 0.0f, 1.0f);
    Color color = mix(soil_.low, soil_.high, patch);
    // Doubling x gives the two halves of a cell numbers of their own: cell 3 has 6 and 7, cell 4
    // has 8 and 9.
    color = shade(color, 0.965f + chance(x * 2 + face, z, 12) * 0.07f);
    const float way = way_.distance(place.x, place.z) + (drift(place.x, place.z, 13) - 0.5f) * 1.2f;
    // Pure path up to 1 m. The meadow's share then grows to 0.6 at 1.7 m and jumps to the whole
    // there, which leaves a visible edge.
    if (way < 1.7f) color = mix(rgb(0xDCC79C), color, std::clamp((way - 1) / 0.7f, 0.0f, 1.0f) * 0.6f);
    const float trodden = drawing_.share(x, z, "H", 2) * 1.6f +
                          drawing_.share(x, z, "W", 4) * 6 +   // by people
                          nearness(camp_, place, 3.5f) * 1.3f; // by goblins
    if (trodden > 0) color = mix(color, rgb(0xCDB88C), std::min(trodden, 0.75f));
    const float shore = drawing_.share(x, z, "~", 2);
    if (shore > 0) color = mix(color, rgb(0xEBD9A4), std::min(shore * 4, 1.0f));
    const float blocked = drawing_.share(x, z, "T^HWA#FI", 2);
    color = shade(color, 1 - 0.26f * std::min(blocked * 2, 1.0f));
    if (soil_.shine.a <= 0) return color;
    return mix(color, soil_.shine, 0.3f * nearness(stones_, place, 3));
}

void Land::addWater(Shape& shape, int x, int z) const {
    const float deep = drawing_.share(x, z, "~", 2);
    const Color color = deep < 0.55f ? rgb(0xBDEBE4) : deep < 0.95f ? rgb(0x74CFDC) : rgb(0x4DB4D4);
    const auto at = [](int x, int z) {
        return Vector3(static_cast<float>(x) + 0.6f * (chance(x, z, 83) - 0.5f), waterLevel,
                       static_cast<float>(z) + 0.6f * (chance(x, z, 84) - 0.5f));
    };
    const Vector3 a = at(x, z), c = at(x + 1, z + 1);
    addFacet(shape, a, at(x, z + 1), c, shade(color, 0.96f + 0.08f * chance(x, z, 81)));
    addFacet(shape, a, c, at(x + 1, z), shade(color, 0.96f + 0.08f * chance(x, z, 82)));
}

} // namespace game
