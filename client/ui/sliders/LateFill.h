#pragma once

#include "engine/ui/Slider.h"

namespace game {

// Beside the fill of a slider that only shows something: what it has just lost stays for a moment, then
// follows.
class LateFill : public Component {
public:
    Ref<Slider> slider; // none for the one on its own object
    Ref<Rect> late;     // below the fill
    float speed = 3;    // how much of what is too long it loses in a second

    void onEnable() override { share_ = -1; }
    void onFrame() override;
    COMPONENT

private:
    float share_ = -1; // that it shows, below 0 for none yet
};

} // namespace game
