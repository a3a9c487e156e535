#pragma once

#include <string>

#include "core/settings/Platform.h"

namespace game::PlatformUtil {

// Names this device in requests and reports; the file "deviceid.txt" in the working folder can give another
// name.
const std::string& deviceId();

// Opens the account of a guest, together with the device's name: nobody else may see it. It is made when it
// is first asked for, and stays until it is cleared.
std::string getGuestKey();
void clearGuestKey();

// Where the store has a newer version of the game.
void OpenUpdatePage();

// What this client is for servers and stores: that of a desktop.
constexpr Platform platform = Platform::Standalone;

} // namespace game::PlatformUtil
