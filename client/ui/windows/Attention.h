#pragma once

#include "engine/device/Input.h"

namespace game {
class WidgetWindow;
}

namespace game::Attention {

// Something above all windows waits for the player, such as a question: keys mean nothing to what is below.
// The window `except` asks nothing.
bool isAsked(const WidgetWindow* except = nullptr);
// What the key means to a window: it went down, and nobody writes or is asked meanwhile.
bool wentDown(Key key);

} // namespace game::Attention
