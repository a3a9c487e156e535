#pragma once

#include <vector>

#include "engine/ui/layout/Layout.h"

namespace game {

// Elements that were given their places together, counted from its upper left corner.
struct Block {
    std::vector<Layout::Place> places;
    Vector2 size;

    bool empty() const { return places.empty(); }
    void add(SceneObject& child, Vector2 corner, Vector2 childSize);
    void add(const Block& other, Vector2 corner);
    // Puts this block under all that is there, so far away from it. An empty one changes nothing.
    void addBelow(const Block& other, float gap);

    // How blocks stand beside each other, in as many lines as the width needs. `least` is the width of each.
    struct Lines {
        float height, gap;
        float least = 0;
        bool fromRight = false; // all end at the right, the last one at the lower end
    };
    static Block inLines(const std::vector<SceneObject*>& all, float width, const Lines& lines);
};

} // namespace game
