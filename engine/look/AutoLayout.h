#pragma once

#include "engine/ui/layout/Layout.h"

namespace game {

class PagePlan;
class Parts;

// Places parts that no template places, by what they are, and gives them their looks:
//
//     Page    a window: title and close button, tabs, facts beside lists, buttons at the bottom
//     Pane    the same as a part of a window, in the size that it gets
//     Row     of a list: a picture, a name over details, numbers and buttons
//     Tile    a picture with a number on it
//     Card    goods in a list: a picture over its name and price
//
// Those in a group that is shown and hidden as a whole stand among the others.
class AutoLayout : public Layout {
public:
    enum class Kind { Page, Pane, Row, Tile, Card };

    static void addTo(SceneObject& object); // with a background, unless it has a layout
    Kind kind() const;
    // The width that a cell of a list brings along, so that several stand in a line; 0 when it is as wide as
    // the list.
    static float cellWidth(const SceneObject& cell);
    bool hasList() const;                  // in any part
    float widthAsWindow(float most) const; // that it would like

    LayoutSize layoutWidth() override;
    LayoutSize layoutHeight() override;
    int32_t layoutPriority() const override { return 1; } // whatever its background would like
    COMPONENT

protected:
    std::vector<Place> arrange() override;

private:
    bool isCell() const;
    bool isRest() const;
    bool standsAlone() const;
    bool hasGround(const Parts& parts) const;
    void dressGround(Kind kind, bool shows) const;
    std::vector<SceneObject*> parts() const;
    PagePlan planFor(const Parts& parts) const;
    Vector2 room() const;
    bool isLasting(Vector2 size);
    void letFactsScroll(const Parts& parts);

    Vector2 tooSmall_;       // the size in which the facts were too high
    Ref<SceneObject> facts_; // the view through which they are seen where they are too many
};

// Holds parts that are shown and hidden as a whole. It has no place or look of its own.
class PartGroup : public Component {
public:
    static void addTo(SceneObject& object);
    COMPONENT
};

} // namespace game
