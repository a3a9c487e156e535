#pragma once

#include "engine/device/Input.h"
#include "tests/support/TestEngine.h"

namespace game {

// For a frame.
inline void pressKey(Key key) {
    Input::press(key);
    TestEngine::frames(1);
    Input::release(key);
}

} // namespace game
