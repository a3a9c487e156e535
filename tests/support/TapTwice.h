#pragma once

#include "engine/device/Input.h"
#include "engine/ui/Rect.h"
#include "tests/support/TestEngine.h"

namespace game {

// A double tap, by the device. Then it waits for what comes of that, also from the server.
inline void tapTwice(const Component* button) {
    Input::movePointer(Rect::of(*button->object()).center());
    for (int i = 0; i < 2; ++i) {
        Input::press(Key::pointer);
        TestEngine::frames(2);
        Input::release(Key::pointer);
        TestEngine::frames(4);
    }
    TestEngine::wait(1);
}

} // namespace game
