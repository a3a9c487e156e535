#pragma once

#include <cmath>

#include "engine/loop/FrameLoop.h"

namespace game {

// The time by which a battle and its views go.
class BattleTime {
public:
    static float deltaTime() { return FrameLoop::deltaTime(); } // seconds of game time since the last frame
    static float timeScale() { return FrameLoop::timeScale; }
    // Ignores values that are no number or below 0: servers may send anything.
    static void setTimeScale(float scale) {
        if (std::isfinite(scale) && scale >= 0) FrameLoop::timeScale = scale;
    }
    // While it is set the simulation stands still.
    static bool Paused() { return paused_; }
    static void setPause(bool value) { paused_ = value; }
    // Sets everything back to how it is before the first battle.
    static void init() {
        setPause(false);
        setTimeScale(1);
    }

    // For what comes nearer to its goal by such a part in each thirtieth of a second: the part for this
    // frame.
    static float share(float perFrame) { return 1 - std::pow(1 - perFrame, deltaTime() * 30); }

private:
    inline static bool paused_ = false;
};

} // namespace game
