#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "client/field/grass/MeshGridInfo.h"
#include "core/math/Vector3.h"
#include "engine/scene/Material.h"
#include "engine/scene/Mesh.h"

namespace game {

// Meshes of grass. A blade is a strip of three segments and a tip. Either all of it is worked out here, or
// the mesh has only its root, seven times, and the shader makes a blade of them that sways. What a vertex is
// of its blade stands in its texture coordinates: 0 and 1 for the sides, and how far up it is.
namespace GrassMeshCreateUtil {

constexpr int32_t BLADE_SEGMENTS = 3;
constexpr int32_t MAX_VECTEX_COUNT = 7, MAX_INDEX_COUNT = 15; // of a blade
constexpr std::array<uint32_t, MAX_INDEX_COUNT> INDICES_RULE{0, 1, 2, 2, 1, 3, 3, 4, 2, 3, 5, 4, 4, 5, 6};
constexpr float TWO_PI = 6.2831855f;

// Metres: the mean, and how much less or more it may be.
constexpr float BladeHeight = 0.5f, BladeHeightRandom = 0.3f;
constexpr float BladeWidth = 0.05f, BladeWidthRandom = 0.02f; // half of it, at the root
constexpr float BladeForward = 0.38f;                         // how far the tip leans at most
constexpr float BladeCurve = 2;                               // the exponent with which it does

// Three rows.
struct float3x3 {
    Vector3 _m00_m01_m02, _m10_m11_m12, _m20_m21_m22;
};
void sincos(float angle, float& sine, float& cosine);
inline Vector3 cross(const Vector3& a, const Vector3& b) {
    return Vector3::Cross(a, b);
}
Vector3 mul(const float3x3& m, const Vector3& v);
float3x3 mul(const float3x3& a, const float3x3& b);
float3x3 AngleAxis3x3(float angle, const Vector3& axis); // in radians, about a direction of length 1

// A number from 0 to 1 that looks random, and is always the same for a place.
float rand(float x, float y, float z);

struct GeometryOutput {
    Vector3 pos, normal;
    Vector2 uv;
};

// Room for the blades of a section, which the next one uses again.
struct MeshBuffer {
    explicit MeshBuffer(std::size_t blades);
    void clear();

    std::vector<Vector3> vertices, normals;
    std::vector<Vector2> uvs;
    std::vector<uint32_t> indices;
};

// --- One blade ---

GeometryOutput GenerateGrassVertex(const Vector3& root, float width, float height, float forward,
                                   const Vector2& uv, const float3x3& toLocal);
void CreateBakedGrass(const Vector3& place, const float3x3& tangentToLocal, MeshBuffer& buffer);
void CreateDummyGrass(const Vector3& place, MeshBuffer& buffer);

// --- A section ---

// Calls action(column, row, height) for each cell that has grass. Runs that go beyond the section are cut.
template <class Action>
void forEachBlade(int32_t width, int32_t height, std::span<const float> heightTable,
                  std::span<const uint16_t> grassBuffer, Action action) {
    const int64_t cells = int64_t{width} * height;
    int64_t cell = 0;
    for (std::size_t i = 0; i + 1 < grassBuffer.size() && cell < cells; i += 2) {
        const int64_t end = std::min(cell + grassBuffer[i + 1], cells);
        if (grassBuffer[i] != MeshGridInfo::NULL_INDEX) {
            const float at = MeshGridInfo::GetHeightValue(heightTable, grassBuffer[i]);
            auto column = static_cast<int32_t>(cell % width), row = static_cast<int32_t>(cell / width);
            for (; cell < end; ++cell) {
                action(column, row, at);
                if (++column == width) column = 0, ++row;
            }
        }
        cell = end;
    }
}

bool IsNullMesh(std::span<const uint16_t> grassBuffer); // no grass at all
// Makes the grass of a section. With realtimeWave it consists of roots, for the shader that makes them sway.
std::unique_ptr<Mesh> CreateMesh(int32_t width, int32_t height, const Vector2& grassDistance,
                                 std::span<const float> heightTable, std::span<const uint16_t> grassBuffer,
                                 MeshBuffer& meshBuffer, bool realtimeWave);

Shader* CreateShader(bool realtimeWave);
std::unique_ptr<Material> CreateMaterial(bool realtimeWave);

} // namespace GrassMeshCreateUtil

} // namespace game
