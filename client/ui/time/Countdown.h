#pragma once

#include <cstdint>
#include <vector>

#include "engine/ui/Graphic.h"

namespace game {

// Counts whole seconds down to 0 in pictures, with a tick at each.
class Countdown : public Component {
public:
    Ref<Image> num;
    std::vector<Ref<Texture>> sprite; // one for each number from 0; larger ones show the last

    // Shows it, with the number below `sec` at once. Nothing for 0 and without pictures.
    void SetStart(int32_t sec);
    void SetStop(); // hides it; at 0 it stays until then

    void onFrame() override { show(); }
    COMPONENT

private:
    void show();

    double startTime_ = 0;
    int32_t totalSec_ = 0;
    int32_t lastRemainSec_ = -1;
};

} // namespace game
