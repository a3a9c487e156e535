#pragma once

#include <cstdint>
#include <string>

namespace game {

class FieldBattle;
class FieldData;
class Player;

// Counts it for both when one player's character has killed another's in an open field, and tells all.
// Nothing when the killer is no player.
void settlePlayerKill(const FieldBattle& battle, uint64_t victim, uint64_t killer);

// The field where a player gets up who has fallen in that field and whom others have killed too often: far
// from where they fight. Else empty.
std::string placeOfPenalty(const Player& player, const FieldData& field);

} // namespace game
