#pragma once

#include <cstdint>
#include <string>

namespace game {

class FieldBattle;
class FieldData;
class Player;

// Call it when a player's character was killed in an open field. If another player has killed it, this counts
// for both and is told to all. The ids are those of the characters.
void settlePlayerKill(const FieldBattle& battle, uint64_t victim, uint64_t killer);

// A player whom others have killed too often comes back to life in another field, away from them. Gives that
// field for one who has died in `field`, empty when he may stay there.
std::string placeOfPenalty(const Player& player, const FieldData& field);

} // namespace game
