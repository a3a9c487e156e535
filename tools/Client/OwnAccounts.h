#pragma once

#include <filesystem>

namespace game {

// A machine with a new system, or another one to which the player has taken his files, is a new device for
// his own server, and he would begin anew there. So his accounts in its folder become those of this device:
// the key in his files tells which they are. Call it before that server begins.
void takeAccountsAlong(const std::filesystem::path& folder);

} // namespace game
