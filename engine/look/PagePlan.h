#pragma once

#include "engine/look/ListsPlan.h"
#include "engine/look/Parts.h"

namespace game {

// Where the parts of a window belong, or those of a part of it: from the top down title, tabs, facts beside
// lists, and buttons. Where it is narrow, as on a phone that is held upright, lists stand below the facts.
class PagePlan {
public:
    struct Measures {
        float edge, gap, between;
        float title, tab, button; // how high they are
        float leastButton;        // how wide
        const char* titleStyle;
    };
    static const Measures window, pane, inner; // the last one without a ground

    // `facts` is the view through which they are seen, if they have one. In a compact page lists are as high
    // as their rows.
    PagePlan(Parts parts, const Measures& measures, SceneObject* facts, bool compact);

    // The width that its parts like, at most that of the room.
    float width(Vector2 room);
    // Places the parts as large as they like, at most as large as the room.
    Block fit(Vector2 room);
    // Places the parts in that size; without a height it is as high as they need.
    Block fill(Vector2 size);

    bool factsTooHigh() const { return factsTooHigh_; } // they should be seen through a view

private:
    bool isMenu() const;
    float widthFor(float room) const;
    bool isNarrow(float width) const;
    float factsWidthIn(float width) const; // beside lists
    Block place(Vector2 room, bool fills);
    Block tabs(float room) const;
    Block head(float width) const;
    Block body(Vector2 room, bool fills);
    Block facts(Vector2 room);
    Block buttons(float width) const;

    Parts parts_;
    const Measures& measures_;
    SceneObject* view_;
    SceneObject* writing_ = nullptr; // a field that stands beside the button that sends it
    ListsPlan lists_;
    bool hasFacts_, factsTooHigh_ = false;
    bool isLow_ = false; // a window that is wider than high: there lists always stand beside the facts
};

} // namespace game
