#pragma once

#include <deque>

#include "engine/loop/FrameOrder.h"
#include "engine/scene/Line.h"

namespace game {

// Lets the line beside it follow its object: a band of the way that it has just come. The line ends at the
// object.
class Trail : public Component {
public:
    float duration = 0.25f; // seconds until a place is forgotten

    void onEnable() override;
    int frameOrder() const override { return FrameOrder::followers; }
    void onLateFrame() override;
    COMPONENT

private:
    struct Place {
        double time;
        Vector3 position;
    };
    std::deque<Place> places_;
};

} // namespace game
