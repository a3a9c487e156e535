#pragma once

#include <functional>
#include <string_view>

#include "core/math/Vector3.h"

namespace game {

class BattleWorld;
class FieldBattle;
class Monster;

// Where characters enter a field: at the point of that name, at the entry from the field of that name, or
// else where the field begins.
Vector3 entryOf(const BattleWorld& world, std::string_view name = {});
// This place or, when somebody stands there already, one beside him.
Vector3 besideOthers(const FieldBattle& battle, const Vector3& place);
// The same for those who stand there in rows and look ahead, a direction of length 1. Behind twenty the place
// itself.
Vector3 besideOthers(const BattleWorld& world, const Vector3& place, const Vector3& ahead,
                     const std::function<bool(const Vector3&)>& isFree);
// In fields where players may fight, nobody can hurt a unit for some seconds after it has arrived or got up,
// unless it strikes first.
void protectArrival(FieldBattle& battle, Monster& unit);

} // namespace game
