#pragma once

#include <vector>

#include "core/math/Vector2.h"
#include "engine/objects/SceneObject.h"

namespace game {

// Places the active children of its object, in their order. At the end of each frame all groups in which
// something has changed are placed, inner ones before outer ones; until then a child may be moved by others.
class Layout : public Component {
public:
    Layout();
    ~Layout() override;

    // Places its children at once.
    void rebuild() { place(true); }
    // The same for all groups below the object and its own.
    static void rebuildTree(SceneObject& object);
    // All groups in which something has changed, as at the end of a frame.
    static void placeChanged();
    // What an element wants to be: its layout's size, its text's, or the one that it has. Zero for one that
    // shows nothing, as a mark does.
    static Vector2 preferredSize(SceneObject& object);
    COMPONENT

protected:
    struct Place {
        SceneObject* child;
        Vector2 corner; // upper left one, from that of the group, y downwards
        Vector2 size;
    };
    // Where the children belong. It may also give its own object a size.
    virtual std::vector<Place> arrange() = 0;

private:
    struct Placed {
        uint32_t child;
        Vector2 corner, size;
        bool operator==(const Placed& other) const;
    };
    void place(bool always);

    std::vector<Placed> placed_; // the last time
    std::size_t index_;          // among all layouts
};

} // namespace game
