#pragma once

#include "engine/look/Style.h"
#include "engine/ui/layout/Layout.h"

namespace game {

// Places its children like the words of a text and grows with them, unless another layout gives it its size.
class Flow : public Layout {
public:
    float spacing = 6;
    float width = 600; // of a line, at most

    Flow() { padding = Padding::all(10); }
    LayoutSize layoutWidth() override;
    LayoutSize layoutHeight() override;
    int32_t layoutPriority() const override { return 1; } // whatever its background would like
    // With a background, unless it has a layout.
    static void addTo(SceneObject& object, const Style& style = "group");
    COMPONENT

protected:
    std::vector<Place> arrange() override;

private:
    struct Lines {
        std::vector<Place> places;
        Vector2 size;
    };
    Lines measure(float room) const;
    bool hasOuter() const; // which gives it its size
};

} // namespace game
