#pragma once

#include "engine/device/Input.h"
#include "engine/ui/Rect.h"
#include "tests/support/TestEngine.h"

namespace game {

// A tap by the device, a fifth of a second long.
inline void tap(const Component* button) {
    Input::movePointer(Rect::of(*button->object()).center());
    Input::press(Key::pointer);
    TestEngine::frames(2);
    Input::release(Key::pointer);
    TestEngine::frames(4);
}

// A double one. Then it waits for what comes of that, also from the server.
inline void tapTwice(const Component* button) {
    for (int i = 0; i < 2; ++i) tap(button);
    TestEngine::wait(1);
}

} // namespace game
