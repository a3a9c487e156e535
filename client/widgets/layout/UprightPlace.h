#pragma once

#include <string>

#include "engine/ui/Rect.h"

namespace game {

// Gives its object another place while the screen is higher than wide: "top 200 width 300 height 90".
class UprightPlace : public Component {
public:
    std::string upright;
    float uprightScale = 1; // how large it is there

    void onEnable() override { place(); }
    void onFrame() override { place(); }
    COMPONENT

private:
    // What a rectangle's place makes of it.
    struct Place {
        Vector2 anchorMin, anchorMax, sizeDelta, pivot, anchoredPosition;
    };
    void place();

    bool isUpright_ = false;
    Place flat_;
};

} // namespace game
