#pragma once

#include <string>

namespace game {

// Takes the player to another field at once, for warp points. It ends what the hero was doing by himself: he
// would walk back for it.
void warpForPoints(const std::string& fieldId, const std::string& portalId = {});

} // namespace game
