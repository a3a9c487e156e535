#pragma once

#include "core/math/Vector2.h"
#include "core/values/Color.h"
#include "engine/assets/Texture.h"
#include "engine/look/Sign.h"
#include "engine/look/Style.h"
#include "engine/scene/Material.h"
#include "engine/ui/Watched.h"
#include "engine/ui/layout/LayoutElement.h"

namespace game {

// What shows something and may catch the pointer: also when it is transparent, not when it is disabled.
class Graphic : public Component, public ILayoutElement {
public:
    Color color{1, 1, 1, 1};
    Ref<Material> material; // none for the usual one
    bool catchesPointer = true;
    std::string caption; // its name, which it shows itself (engine/ui/Caption.h)

    // Whether a point within its rectangle hits it, as its object sees the point.
    virtual bool isHit(Vector2) const { return true; }
    COMPONENT
};

// A picture, the box of a style, a picture in that, or a plain rectangle. In a group it would like to be as
// large as its picture.
class Image : public Graphic {
public:
    WatchedRef<Texture> picture{this};
    Style style;
    Sign sign;      // shown while there is no picture
    float fill = 1; // how much of it is shown, from the left

    void setNativeSize(); // that of the picture
    LayoutSize layoutWidth() override;
    LayoutSize layoutHeight() override;
    void bare() override;
    COMPONENT
};

// A part of a texture, which may change: a camera's picture, a map.
class RawImage : public Graphic {
public:
    Ref<Texture> texture;
    Vector2 from{0, 0}, to{1, 1}; // corners of the part, 0 to 1 from the lower left one

    void setNativeSize(); // that of the part
    void bare() override;
    COMPONENT
};

// A line through points, as its object sees them. It is hit where it is drawn.
class Polyline : public Graphic {
public:
    std::vector<Vector2> points;
    float width = 2;
    bool closed = false; // from the last point back to the first

    bool isHit(Vector2 point) const override;
    COMPONENT
};

} // namespace game
