#pragma once

#include <cstdint>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "engine/ui/Label.h"

namespace game {

// One of several grades. Each has an object of its own.
class ArenaGradeWidget : public Component {
public:
    Ref<Label> tmp_label; // what they are; may be absent
    std::vector<Ref<SceneObject>> grades;

    void Set(int32_t grade); // from 0; none for one without an object
    COMPONENT
};

} // namespace game
