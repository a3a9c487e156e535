#pragma once

#include <vector>

#include "engine/scene/Mesh.h"

namespace game {

// The trees, bushes and rocks of all fields: few kinds, which stand there in many sizes and turns. Made once.
struct Woods {
    static const Woods& instance();

    std::vector<Shape> firs, leafTrees;    // 2.4 m high
    std::vector<Shape> farFirs, farLeaves; // the same in few triangles, for the forest that nobody enters
    std::vector<Shape> bushes;
    std::vector<Shape> rocks; // 0.6 m high

private:
    Woods();
};

} // namespace game
