#pragma once

#include <cstdint>
#include <vector>

#include "engine/scene/Mesh.h"

namespace game {

// Triangles that may share corners, before they have normals. Seen from the front they run clockwise.
struct Facets {
    std::vector<Vector3> corners;
    std::vector<Color> colors; // one for each corner, or one for all
    std::vector<uint32_t> triangles;

    // Adds them to a shape, all moved by one bone; its list of triangles gets them. Edges less sharp than the
    // crease, in degrees, look round. 0 to 180; whoever glows has no normals.
    void addTo(Shape& shape, std::vector<uint32_t>& list, float crease, bool glows, uint16_t bone) const;
};

} // namespace game
