#pragma once

#include <algorithm>

#include "engine/loop/FrameLoop.h"
#include "engine/loop/Task.h"

namespace game {

// The seconds of this frame by which texts that go by themselves come nearer to their end. A frame in which
// something was loaded may take longer than they stay, and nobody would have read them.
inline float seenSeconds() {
    constexpr float longestFrame = 0.25f;
    return std::min(FrameLoop::deltaTime(), longestFrame);
}

// For a routine: `co_await untilSeen(3)` in place of `seconds(3)`.
inline Wait untilSeen(float seconds) {
    return {.over = [seconds]() mutable { return (seconds -= seenSeconds()) <= 0; },
            .fromFrame = FrameLoop::frame() + 1};
}

} // namespace game
