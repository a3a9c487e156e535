#pragma once

#include <string>

#include "core/settings/AccountType.h"
#include "core/settings/Platform.h"

namespace game {

class BuildPlatform;

namespace PlatformUtil {

// Names this device in requests and reports, also after its system is new: it stays with the player's files.
// The file "deviceid.txt" in the working folder can give another name.
const std::string& deviceId();

// Opens the account of a guest, together with the device's name: nobody else may see it. It is made when it
// is first asked for, and stays until it is cleared.
std::string getGuestKey();
bool keepsGuestKey(); // for the next start
void clearGuestKey();
void restoreGuestKey(const std::string& key); // that was cleared
// What gives up an account: the key of a guest, "0" for all others.
std::string getWithdrawalGuestKey(AccountType accountType);

// Where the store has a newer version of the game. The edition for desktops means to open its page twice.
void OpenUpdatePage();
void OpenReviewPage(); // where players say what they think of this edition

// What this client is for servers and stores: that of a desktop.
constexpr Platform platform = Platform::Standalone;
const BuildPlatform& buildPlatform();
Platform marketType(); // that sells to this client

} // namespace PlatformUtil
} // namespace game
