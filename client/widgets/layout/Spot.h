#pragma once

#include <string>

#include "engine/objects/Component.h"

namespace game {

// Says among which others a part of the interface stands: the name of a group that its owner's template has.
// So whatever is shown at the same time stands in a row there, and nothing covers anything else.
class Spot : public Component {
public:
    std::string spot;

    // Places the part. Call it once that is made below its owner.
    static void put(SceneObject& part, SceneObject& owner);
    COMPONENT
};

} // namespace game
