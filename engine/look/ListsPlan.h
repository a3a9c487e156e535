#pragma once

#include "engine/look/Block.h"

namespace game {

// Where the lists of a window belong, and its parts that have one: one beside the other, in as many lines as
// their widths need.
class ListsPlan {
public:
    std::vector<SceneObject*> lists;
    float gap;
    bool besideFacts = false;
    bool compact = false; // they are as high as their rows

    float width() const; // so that they show whole cells
    float leastHeight(float room, bool narrow) const;
    // On a narrow screen one stands below the other. With `fills` they take all of the height.
    Block place(Vector2 room, bool narrow, bool fills) const;

private:
    struct Wish {
        float width;
        bool more; // it takes what is left over
    };
    Wish wishOf(const SceneObject& list) const;
    std::vector<std::vector<SceneObject*>> lines(float width, bool narrow) const;
    Block placeLine(const std::vector<SceneObject*>& line, Vector2 room) const;
};

} // namespace game
