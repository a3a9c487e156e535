#pragma once

#include <vector>

#include "engine/ui/ScrollView.h"

namespace game {

// A layer of a background that moves with a list.
class ParallaxScrollElem : public Component {
public:
    Vector2 min, max{100, 100}; // its anchored position at the two ends of the list

    // Moves the picture to such a part of the way between its places, 0 to 1 on each axis.
    void setRate(Vector2 rate);
    COMPONENT
};

// Moves the layers while the list runs.
class ParallaxScroll : public Component {
public:
    std::vector<Ref<ParallaxScrollElem>> elems;
    Ref<ScrollView> mainScroll;

    void onFrame() override;
    COMPONENT
};

} // namespace game
