#pragma once

#include <vector>

#include "engine/objects/SceneObject.h"

namespace game {

// A line or an outline that somebody has drawn in a scene. Its points are the objects below a root, by their
// names.
class SplinePath : public Component {
public:
    Ref<SceneObject> splineRoot;

    std::vector<SceneObject*> controlPoints() const;
    COMPONENT
};

} // namespace game
