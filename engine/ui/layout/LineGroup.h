#pragma once

#include "engine/ui/layout/Layout.h"

namespace game {

// Places its children in one line. Along it each gets its minimum first, then up to what it prefers, then its
// share of the rest. Across it gets what it prefers, as far as there is room, or all when it is flexible.
class LineGroup : public Layout {
public:
    float spacing = 0;
    Vector2 alignment{0, 1}; // of what does not fill the group: x 0 left, y 1 top

    LayoutSize layoutWidth() override;
    LayoutSize layoutHeight() override;
    void bare() override;
    COMPONENT

protected:
    virtual bool vertical() const = 0;
    std::vector<Place> arrange() override;

private:
    using Sizes = std::vector<LayoutSize>;
    LayoutSize together(const Sizes& sizes, bool along, float padding) const;
    std::vector<float> share(const Sizes& sizes, bool along, float room) const;
    std::vector<float> giveWidths(const std::vector<SceneObject*>& children);
};

class VerticalGroup : public LineGroup {
public:
    COMPONENT

protected:
    bool vertical() const override { return true; }
};

class HorizontalGroup : public LineGroup {
public:
    COMPONENT

protected:
    bool vertical() const override { return false; }
};

} // namespace game
