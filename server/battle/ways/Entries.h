#pragma once

#include <string_view>

#include "core/math/Vector3.h"

namespace game {

class FieldBattle;
class FieldData;
class Monster;

// Where characters come into a field: at the point of that name, or from the field of that name, or else
// where it begins.
Vector3 entryOf(const FieldData& field, std::string_view name = {});
// There or, when somebody stands there already, beside him.
Vector3 besideOthers(const FieldBattle& battle, const Vector3& place);
// Who has come or got up there, where players may fight: for some seconds nobody hurts him, unless he
// strikes.
void protectArrival(FieldBattle& battle, Monster& unit);

} // namespace game
