#pragma once

#include <string_view>

#include "core/math/Vector3.h"

namespace game {

class FieldBattle;
class FieldData;
class Monster;

// Where characters enter a field: at the point of that name, at the entry from the field of that name, or
// else where the field begins.
Vector3 entryOf(const FieldData& field, std::string_view name = {});
// This place or, when somebody stands there already, one beside him.
Vector3 besideOthers(const FieldBattle& battle, const Vector3& place);
// In fields where players may fight, nobody can hurt a unit for some seconds after it has arrived or got up,
// unless it strikes first.
void protectArrival(FieldBattle& battle, Monster& unit);

} // namespace game
