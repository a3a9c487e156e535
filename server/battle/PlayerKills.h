#pragma once

#include <cstdint>

namespace game {

class FieldBattle;

// In an open field one player's character has killed another's: it counts for both, and all hear of it.
// Nothing when the killer is no player.
void settlePlayerKill(const FieldBattle& battle, uint64_t victim, uint64_t killer);

} // namespace game
