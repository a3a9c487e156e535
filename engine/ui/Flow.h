#pragma once

#include "engine/ui/Layout.h"

namespace game {

// Places its children like the words of a text and grows with them, unless another layout gives it its size.
// Holds the parts that no file places.
class Flow : public Layout {
public:
    float spacing = 6;
    float width = 600; // of a line; more when all would be higher than the screen

    Flow() { padding = Padding::all(10); }
    LayoutSize layoutWidth() override;
    LayoutSize layoutHeight() override;
    int32_t layoutPriority() const override { return 1; } // whatever its background would like
    static void addTo(SceneObject& object);               // with a background, unless it has a layout
    COMPONENT

protected:
    std::vector<Place> arrange() override;

private:
    std::vector<Place> measure();
    std::vector<Place> fit(Vector2 room);

    Vector2 content_; // the size that they need; none before they were measured
};

} // namespace game
