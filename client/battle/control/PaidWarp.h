#pragma once

#include <string>

namespace game {

// The player is in another field at once, for warp points. Whatever the hero did by himself ends: he would
// walk back for it.
void warpForPoints(const std::string& fieldId, const std::string& portalId = {});

} // namespace game
