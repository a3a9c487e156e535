#pragma once

#include "core/math/Vector2.h"
#include "core/values/Color.h"
#include "engine/assets/Texture.h"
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

// A picture, or a plain rectangle.
class Image : public Graphic {
public:
    Ref<Texture> picture;
    float fill = 1; // how much of it is shown, from the left

    void setNativeSize(); // that of the picture
    void bare() override;
    COMPONENT
};

} // namespace game
