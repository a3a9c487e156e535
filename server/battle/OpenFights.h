#pragma once

namespace game {

class FieldBattle;
class Monster;
class OperationResult;

// What players do to each other in an open field.
namespace OpenFights {

void hurt(FieldBattle& field, const Monster& striker, const Monster& target); // by a blow of anybody
// Who heals or protects a player in a fight with others has to be open to attacks, too. If he is not, his
// help has no effect. `hp` is what the other one had before.
void helped(FieldBattle& field, const Monster& self, Monster& whom, const OperationResult& result, float hp);

} // namespace OpenFights
} // namespace game
