#pragma once

#include "client/ui/messages/LoginMessageWindow.h"

namespace game::DeviceValidChecker {

// Tells the player, once on each device, when it cannot show the game's textures as they are. He may go on.
Routine CheckDeviceValid(Ref<LoginMessageWindow> messageWnd);

} // namespace game::DeviceValidChecker
