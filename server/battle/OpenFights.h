#pragma once

namespace game {

class FieldBattle;
class Monster;
class OperationResult;

// What players do to each other in an open field.
namespace OpenFights {

// Call it for each blow: two players, or their pets, are in a fight then.
void hurt(FieldBattle& field, const Monster& striker, const Monster& target);
// Call it when a skill of `self` has healed or protected somebody, who had `hp` before. Whoever helps a
// player in a fight with others has to be open to attacks, too. If he is not, his help has no effect.
void helped(FieldBattle& field, const Monster& self, Monster& whom, const OperationResult& result, float hp);

} // namespace OpenFights
} // namespace game
