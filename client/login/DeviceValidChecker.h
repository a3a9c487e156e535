#pragma once

#include "client/ui/messages/LoginMessageWindow.h"

namespace game::DeviceValidChecker {

// Once on each device: tells the player when it cannot show the game's textures as they are. He may go on.
Routine CheckDeviceValid(Ref<LoginMessageWindow> messageWnd);

} // namespace game::DeviceValidChecker
