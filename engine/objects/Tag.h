#pragma once

#include <string>

#include "engine/objects/SceneObject.h"

namespace game {

// Marks an object as one of a kind, for those who look for them.
class Tag : public Component {
public:
    std::string tag;

    static bool has(const SceneObject& object, std::string_view tag) {
        const Tag* const own = object.get<Tag>();
        return own && own->tag == tag;
    }
    COMPONENT
};

} // namespace game
