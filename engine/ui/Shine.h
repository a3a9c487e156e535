#pragma once

#include "engine/objects/Component.h"

namespace game {

// A band of light that runs over the picture or text of its object, from left to right, while it is enabled.
// Only a window shows it; it runs without one.
class Shine : public Component {
public:
    // All from 0 to 1.
    float width = 0.25f; // of the band, as a part of the element's
    float softness = 1;  // of its edges
    float brightness = 1;
    float gloss = 1;   // how much of the element's own colour it takes
    float seconds = 1; // for one run
    bool loop = true;  // else it runs once

    void play(); // from the start, as whenever it is enabled
    // Where the middle of the band is, 0 at the left edge and 1 at the right one; 1 once it has ended.
    float place() const;

    void onEnable() override { play(); }
    COMPONENT

private:
    double begin_ = 0; // in game time
};

} // namespace game
