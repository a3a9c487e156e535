#pragma once

#include <vector>

#include "data/items/GradeType.h"
#include "engine/objects/SceneObject.h"

namespace game {

// A grade as a row of stars.
class StarGradeWidget : public Component {
public:
    std::vector<Ref<SceneObject>> Star; // by the number of the grade

    void Set(int32_t grade); // all up to that one; none for -1
    void Set(GradeType grade) { Set(static_cast<int32_t>(grade)); }
    // The star of a new grade appears out of a glow, in 3 seconds.
    Running PlayUpgradeEffect(GradeType to);
    COMPONENT

private:
    Routine upgrade(Ref<SceneObject> star);
};

} // namespace game
