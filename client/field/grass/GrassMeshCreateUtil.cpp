/*
 * Turns the cells of a grass section into a single mesh. CreateMesh walks over the blades and lets
 * each one append its vertices and indices to a buffer that the caller supplies and can use again.
 * Baked blades get their full shape here; for the realtime wave, a blade is only its place,
 * repeated with differing texture coordinates. Variation comes from the place alone, so the same
 * cells give the same mesh each time.
 */
#include "client/field/grass/GrassMeshCreateUtil.h"

#include <cmath>

namespace game {

// --- Turns ---

void GrassMeshCreateUtil::sincos(float angle, float& sine, float& cosine) {
    sine = std::sin(angle);
    cosine = std::cos(angle);
}

Vector3 GrassMeshCreateUtil::mul(const float3x3& m, const Vector3& v) {
    return {Vector3::Dot(m._m00_m01_m02, v), Vector3::Dot(m._m10_m11_m12, v),
            Vector3::Dot(m._m20_m21_m22, v)};
}

// The product applies b first and then a, when it is used on a vector.
GrassMeshCreateUtil::float3x3 GrassMeshCreateUtil::mul(const float3x3& a, const float3x3& b) {
    const auto row = [&b](const Vector3& v) {
        return b._m00_m01_m02 * v.x + b._m10_m11_m12 * v.y + b._m20_m21_m22 * v.z;
    };
    return {row(a._m00_m01_m02), row(a._m10_m11_m12), row(a._m20_m21_m22)};
}

// Rotation matrix for an angle in radians; the axis must have length 1, or the result also
// distorts. A quarter turn about z has s = 1 and c = 0 and takes (1, 0, 0) to (0, 1, 0).
GrassMeshCreateUtil::float3x3 GrassMeshCreateUtil::AngleAxis3x3(float angle, const Vector3& axis) {
    float s = 0, c = 1;
    sincos(angle, s, c);
    const float t = 1 - c;
    const auto& [x, y, z] = axis;
    return {{c + t * x * x, t * x * y - s * z, t * x * z + s * y},
            {t * x * y + s * z, t * y * y + c, t * y * z - s * x},
            {t * x * z - s * y, t * y * z + s * x, t * z * z + c}};
}

// A repeatable hash instead of a generator with state: the fraction that remains above the next
// lower whole number, so -0.25 becomes 0.75. The order of the arguments matters, which lets
// callers draw several values from one place.
float GrassMeshCreateUtil::rand(float x, float y, float z) {
    const float value = std::sin(12.9898f * x + 78.233f * y + 53.539f * z) * 43758.5453f;
    return value - std::floor(value);
}

// --- One blade ---

GrassMeshCreateUtil::MeshBuffer::MeshBuffer(std::size_t blades) {
    vertices.reserve(blades * MAX_VECTEX_COUNT);
    normals.reserve(blades * MAX_VECTEX_COUNT);
    uvs.reserve(blades * MAX_VECTEX_COUNT);
    indices.reserve(blades * MAX_INDEX_COUNT);
}

void GrassMeshCreateUtil::MeshBuffer::clear() {
    vertices.clear();
    normals.clear();
    uvs.clear();
    indices.clear();
}

// Adds the triangles of a blade whose vertices come next.
static void addTriangles(GrassMeshCreateUtil::MeshBuffer& buffer) {
    // The buffer's size is the index of the blade's first vertex, so this must run before the
    // blade's vertices are added.
    const auto first = static_cast<uint32_t>(buffer.vertices.size());
    for (const uint32_t each : GrassMeshCreateUtil::INDICES_RULE) buffer.indices.push_back(first + each);
}

GrassMeshCreateUtil::GeometryOutput GrassMeshCreateUtil::GenerateGrassVertex(const Vector3& root, float width,
                                                                             float height, float forward,
                                                                             const Vector2& uv,
                                                                             const float3x3& toLocal) {
    // In the blade's own space x is its width, y its lean and z its height; toLocal turns that to
    // the ground. The more it leans, the more its normal tips towards z.
    return {root + mul(toLocal, Vector3(width, forward, height)),
            mul(toLocal, Vector3::Normalize(Vector3(0, -1, forward))), uv};
}

void GrassMeshCreateUtil::CreateBakedGrass(const Vector3& place, const float3x3& tangentToLocal,
                                           MeshBuffer& buffer) {
    const auto& [x, y, z] = place;
    const float r = rand(x, y, z);
    // Turns the blade about its own upright axis first, then into the space of the ground.
    const float3x3 toLocal = mul(tangentToLocal, AngleAxis3x3(r * TWO_PI, {0, 0, 1}));
    // The same r that turns the blade also shifts its root along x and z, so the blades don't
    // stand in straight rows.
    const Vector3 root(x + r, y, z + r);
    // Maps the random value to the range -1 to 1: 0.75 becomes 0.5 and adds half of
    // BladeHeightRandom.
    const float height = BladeHeight + (rand(z, y, x) * 2 - 1) * BladeHeightRandom;
    const float width = BladeWidth + (rand(x, z, y) * 2 - 1) * BladeWidthRandom;
    const float forward = rand(y, y, z) * BladeForward;
    // Adds a vertex at the fraction up of the height. The width shrinks evenly towards the tip, so
    // a third of the way up two thirds remain, while the lean grows with the power BladeCurve.
    const auto add = [&](float side, float up, const Vector2& uv) {
        const GeometryOutput vertex = GenerateGrassVertex(root, side * width * (1 - up), height * up,
                                                          forward * std::pow(up, BladeCurve), uv, toLocal);
        buffer.vertices.push_back(vertex.pos);
        buffer.normals.push_back(vertex.normal);
        buffer.uvs.push_back(vertex.uv);
    };
    addTriangles(buffer);
    // Two vertices for each segment and a single tip after them: three segments make seven. Their
    // order has to fit INDICES_RULE.
    for (int32_t i = 0; i < BLADE_SEGMENTS; ++i) {
        const float up = static_cast<float>(i) / BLADE_SEGMENTS;
        add(1, up, {0, up});
        add(-1, up, {1, up});
    }
    add(0, 1, {0.5f, 1});
}

void GrassMeshCreateUtil::CreateDummyGrass(const Vector3& place, MeshBuffer& buffer) {
    static constexpr float third = 1.0f / BLADE_SEGMENTS;
    static constexpr Vector2 parts[MAX_VECTEX_COUNT]{{0, 0},         {1, 0},         {0, third}, {1, third},
                                                     {0, 2 * third}, {1, 2 * third}, {0.5f, 1}};
    addTriangles(buffer);
    // All vertices of the blade share one place, and only the texture coordinates tell them apart.
    // No normals are added, so the normals of such a mesh stay empty.
    buffer.vertices.insert(buffer.vertices.end(), MAX_VECTEX_COUNT, place);
    buffer.uvs.insert(buffer.uvs.end(), std::begin(parts), std::end(parts));
}

// --- A section ---

bool GrassMeshCreateUtil::IsNullMesh(std::span<const uint16_t> grassBuffer) {
    // Besides an empty buffer, one of at most two values counts as bare if it starts with
    // NULL_INDEX.
    return grassBuffer.size() <= 2 && (grassBuffer.empty() || grassBuffer[0] == MeshGridInfo::NULL_INDEX);
}

std::unique_ptr<Mesh> GrassMeshCreateUtil::CreateMesh(int32_t width, int32_t height,
                                                      const Vector2& grassDistance,
                                                      std::span<const float> heightTable,
                                                      std::span<const uint16_t> grassBuffer,
                                                      MeshBuffer& meshBuffer, bool realtimeWave) {
    constexpr Vector3 normal(0, 1, 0), tangent(0, 0, 1); // of the ground
    const Vector3 binormal = cross(normal, tangent);
    // The columns are tangent, binormal and normal, so a blade's z, its height, becomes the upward
    // y of the ground.
    const float3x3 tangentToLocal{{tangent.x, binormal.x, normal.x},
                                  {tangent.y, binormal.y, normal.y},
                                  {tangent.z, binormal.z, normal.z}};
    meshBuffer.clear();
    forEachBlade(width, height, heightTable, grassBuffer, [&](int32_t column, int32_t row, float at) {
        const Vector3 place(grassDistance.x * static_cast<float>(column), at,
                            grassDistance.y * static_cast<float>(row));
        if (realtimeWave) {
            CreateDummyGrass(place, meshBuffer);
        } else {
            CreateBakedGrass(place, tangentToLocal, meshBuffer);
        }
    });
    auto mesh = std::make_unique<Mesh>();
    // The lists are copied, not moved, so the buffer keeps its memory for the next section.
    mesh->vertices = meshBuffer.vertices;
    mesh->normals = meshBuffer.normals;
    mesh->textureCoordinates = meshBuffer.uvs;
    mesh->triangles = {meshBuffer.indices};
    // The bounds depend on the vertices, so they are updated after those are set.
    mesh->updateBounds();
    return mesh;
}

Shader* GrassMeshCreateUtil::CreateShader(bool realtimeWave) {
    return Shader::named(realtimeWave ? "Grass/VertexWaveGrass" : "Grass/VertexModelGrass");
}

// Pass the same flag as to CreateMesh, since the two kinds of mesh carry different data for their
// shaders. The caller owns the material.
std::unique_ptr<Material> GrassMeshCreateUtil::CreateMaterial(bool realtimeWave) {
    auto material = std::make_unique<Material>();
    material->shader = CreateShader(realtimeWave);
    return material;
}

} // namespace game
