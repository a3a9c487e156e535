#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "core/math/Vector2.h"
#include "core/values/Color.h"
#include "engine/objects/Ref.h"
#include "engine/scene/Bounds.h"
#include "engine/scene/Matrix4.h"

namespace game {

// Triangles in space. Seen from the front their corners run clockwise. A plain value: any thread may read one
// from a file.
struct Shape {
    // Which bones move a vertex, and how much.
    struct Weights {
        std::array<uint16_t, 4> bones{};
        std::array<float, 4> shares{};
    };

    std::string name;
    // For each vertex; the other lists may be empty.
    std::vector<Vector3> vertices;
    std::vector<Vector3> normals;
    std::vector<Vector2> textureCoordinates; // from the lower left corner of the picture
    std::vector<Color> colors;               // of the surface there, besides that of its material
    std::vector<Weights> weights;
    // For each material the triangles that it covers, three vertices each.
    std::vector<std::vector<uint32_t>> triangles;
    // The same in few triangles, of the first material. It is what throws the shadow, and all that is drawn
    // far away. Empty: it has no shadow.
    std::vector<uint32_t> coarse;
    std::vector<Matrix4> bindPoses; // from the mesh to each bone, as it was made
    Bounds bounds;
    uint32_t version = 1; // whoever keeps a copy sees by it that it is old

    // Call it when the vertices have changed.
    void updateBounds() {
        bounds = Bounds::of(vertices);
        ++version;
    }
};

// The same as something that renderers share.
class Mesh : public Object, public Shape {
public:
    Mesh() = default;
    explicit Mesh(Shape shape) : Shape(std::move(shape)) {}
};

} // namespace game
