#pragma once

#include <string>

#include "client/widgets/layout/UprightChange.h"
#include "engine/ui/Rect.h"

namespace game {

// Gives its object another place while the screen is higher than wide: "top 200 width 300 height 90". An
// empty one leaves it where it is.
class UprightPlace : public UprightChange {
public:
    std::string upright;
    float uprightScale = 1;     // how large it is there
    Vector2 uprightCells;       // those of a grid on the same object; 0 keeps its own
    int32_t uprightColumns = 0; // of that grid; 0 keeps its own number
    // Of its parent's height only the room from there to there, 0.5 to 1 for the upper half. 0 for all of it.
    Vector2 uprightPart;

    void onFrame() override;
    COMPONENT

protected:
    void change(bool isUpright) override;

private:
    // What a rectangle's place makes of it.
    struct Place {
        Vector2 anchorMin, anchorMax, sizeDelta, pivot, anchoredPosition;
    };
    Place flat_;
    int32_t flatColumns_ = 0;
};

} // namespace game
