#pragma once

namespace game {

class FieldBattle;
class Monster;
class OperationResult;

// What follows when players hurt or help each other in an open field.
namespace OpenFights {

void hurt(FieldBattle& field, const Monster& striker, const Monster& target); // call it for every blow
// Call it when `self` has healed or protected `whom`. If that is a player in a fight with others, they must
// be able to attack his helper, too. If they are not, the help is undone. `hp` is what `whom` had before.
void helped(FieldBattle& field, const Monster& self, Monster& whom, const OperationResult& result, float hp);

} // namespace OpenFights
} // namespace game
