/*
 * Makes a flat ground of 100 by 100 metres with its middle at the origin, chequered in two greens.
 * The squares share one grid of points, and each square goes to one of two triangle lists, which
 * have a material each.
 */
#include "tools/SampleAssets/Models.h"

namespace game {

ModelContent makeGround() {
    constexpr int side = 10; // squares, each as wide in metres
    ModelContent model;
    model.materials = {{.name = "Grass", .values = {{Material::mainColor, Color{0.32f, 0.5f, 0.22f, 1}}}},
                       {.name = "Meadow", .values = {{Material::mainColor, Color{0.37f, 0.55f, 0.25f, 1}}}}};
    ModelContent::Part& ground = model.parts.emplace_back();
    ground.materials = {0, 1};
    Shape& shape = ground.shape;
    shape.name = "Ground";
    shape.triangles.resize(2);
    for (int z = 0; z <= side; ++z) {
        for (int x = 0; x <= side; ++x) {
            // The grid index runs from 0 to 10, so x goes from (0 - 5) * 10 = -50 to 50.
            shape.vertices.push_back(
                Vector3(static_cast<float>(x) - side / 2.0f, 0, static_cast<float>(z) - side / 2.0f) * side);
            shape.normals.push_back(Vector3::up);
            shape.textureCoordinates.push_back({static_cast<float>(x) / side, static_cast<float>(z) / side});
        }
    }
    for (uint32_t z = 0; z < side; ++z) {
        for (uint32_t x = 0; x < side; ++x) {
            // A row has 11 points, one more than squares. The square at x = 2, z = 1 begins at
            // point 13, and the point behind it is 24.
            const uint32_t first = z * (side + 1) + x, behind = first + side + 1;
            // Neighbours differ by one in x or z and so fall into different lists, which gives the
            // chequered pattern.
            auto& triangles = shape.triangles[(x + z) % 2];
            triangles.insert(triangles.end(), {first, behind, behind + 1, first, behind + 1, first + 1});
        }
    }
    shape.updateBounds();
    model.nodes.push_back({.name = "Ground", .part = 0});
    return model;
}

} // namespace game
