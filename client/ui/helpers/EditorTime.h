#pragma once

#include <utility>

#include "engine/loop/FrameLoop.h"

namespace game {

// A stopwatch in real time, whatever the time scale of the game is.
class EditorTime {
public:
    void Reset() { lastTime_ = FrameLoop::realTime(); }
    // Seconds since the last call or Reset.
    float deltaTime() {
        const double now = FrameLoop::realTime();
        return static_cast<float>(now - std::exchange(lastTime_, now));
    }

private:
    double lastTime_ = 0;
};

} // namespace game
