#pragma once

#include <functional>
#include <string_view>

#include "core/math/Vector3.h"

namespace game {

class BattleWorld;
class FieldBattle;
class Monster;

// The place where characters enter a field. `name` is that of a point there, or of the field from which they
// come. Without either it is the start of the field.
Vector3 entryOf(const BattleWorld& world, std::string_view name = {});
// A free place for a character that arrives at `place`: this one or, if a player stands there, one beside it.
Vector3 besideOthers(const FieldBattle& battle, const Vector3& place);
// The same by rows that are open in the direction `ahead`, which has length 1. `isFree` says whether a place
// can be taken. If all twenty are taken, it gives `place` itself.
Vector3 besideOthers(const BattleWorld& world, const Vector3& place, const Vector3& ahead,
                     const std::function<bool(const Vector3&)>& isFree);
// Call it when a unit has arrived or come back to life. Where players may attack each other, nobody can hurt
// it for some seconds, unless it attacks first.
void protectArrival(FieldBattle& battle, Monster& unit);

} // namespace game
