#pragma once

#include <cstdint>

namespace game {

class GameServer;

// When the server was on again after it had been off for more than two weeks, in USec; 0 if it never was for
// so long. Nobody could come meanwhile, so those days count against nobody.
uint32_t endOfLongRest(GameServer& server);

} // namespace game
