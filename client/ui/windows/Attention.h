#pragma once

#include "engine/device/Input.h"

namespace game {
class SceneObject;
class WidgetWindow;
} // namespace game

namespace game::Attention {

// Something above all windows waits for the player, such as a question: keys mean nothing to what is below.
// The window `except` asks nothing.
bool isAsked(const WidgetWindow* except = nullptr);
// Call it when a window or a popup opens, or says something new: see Presses::showsItself. What comes while
// the interface is locked is what the player waits for.
void comesUp(const SceneObject& opened);
// What the key means to a window: it went down, and nobody writes or is asked meanwhile.
bool wentDown(Key key);

} // namespace game::Attention
