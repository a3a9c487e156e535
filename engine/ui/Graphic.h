#pragma once

#include "core/math/Vector2.h"
#include "core/values/Color.h"
#include "engine/objects/SceneObject.h"

namespace game {

// What shows something and may catch the pointer: also when it is transparent, not when it is disabled.
class Graphic : public Component {
public:
    Color color{1, 1, 1, 1};
    bool catchesPointer = true;

    virtual Vector2 preferredSize() const;
    COMPONENT
};

// A plain rectangle.
class Image : public Graphic {
public:
    void bare() override;
    COMPONENT
};

} // namespace game
