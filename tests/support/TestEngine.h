#pragma once

#include <chrono>
#include <thread>

#include "engine/loop/FrameLoop.h"
#include "engine/objects/Scenes.h"
#include "tests/support/TestDevice.h"

namespace game {

// An empty scene. Its clock runs as fast as the machine can.
class TestEngine {
public:
    TestDevice device;

    TestEngine() { Scenes::clear(); }
    ~TestEngine() {
        FrameLoop::timeScale = 1;
        Scenes::source = nullptr;
        Scenes::clear();
        frames(1);
    }

    void frames(int count) {
        while (count-- > 0) FrameLoop::step(1 / 30.0f);
    }
    template <class Condition>
    bool until(const Condition& condition, float seconds) {
        const double end = FrameLoop::time() + seconds;
        while (FrameLoop::time() < end && !condition()) frames(1);
        return condition();
    }
    // For what other threads do: in real time.
    template <class Condition>
    bool soon(const Condition& condition) {
        for (int i = 0; i < 5000 && !condition(); ++i) {
            frames(1);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return condition();
    }
};

} // namespace game
