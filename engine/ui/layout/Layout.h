#pragma once

#include <vector>

#include "core/math/Vector2.h"
#include "engine/ui/layout/LayoutElement.h"
#include "engine/ui/layout/Padding.h"

namespace game {

// Places the active children of its object, in their order. At the end of each frame all groups in which
// something has changed are placed, inner ones before outer ones; until then a child may be moved by others.
// Whoever changes the numbers of a group itself, such as its padding, calls rebuild().
class Layout : public Component, public ILayoutElement {
public:
    Padding padding;
    bool fitWidth = false, fitHeight = false; // its own object becomes as large as it prefers

    // Places its children at once.
    void rebuild() { place(true); }
    // The same for all groups below the object and its own.
    static void rebuildTree(SceneObject& object);
    // All groups in which something has changed, as at the end of a frame.
    static void placeChanged();

    struct Place {
        SceneObject* child;
        Vector2 corner; // upper left one, from that of its parent, y downwards
        Vector2 size;
    };

    // What the element's components want together. One without any opinion keeps the size that it has.
    static LayoutSize widthOf(SceneObject& object);
    static LayoutSize heightOf(SceneObject& object);
    // Gives it the width that it prefers and tells that with the height that follows. Zero for one that
    // shows nothing, as a mark does.
    static Vector2 preferredSize(SceneObject& object);
    COMPONENT

protected:
    // Where the children belong. It may also give its own object a size.
    virtual std::vector<Place> arrange() = 0;
    std::vector<SceneObject*> elements() const; // the children that it places
    Vector2 inner() const;                      // its size without the padding

private:
    struct Placed {
        uint32_t child;
        Vector2 corner, size;
        bool operator==(const Placed& other) const;
    };
    void place(bool always);
    static bool placeTouched(); // false when there was nothing to do

    std::vector<Placed> placed_; // the last time
};

} // namespace game
