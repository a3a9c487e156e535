#pragma once

#include "core/math/Vector3.h"

namespace game {

class BattleWorld;

// Where somebody steps who walks on from there: out of the wall in which a dash may end. A free place gives
// itself, as does one in a wall without free ground nearby.
Vector3 wayOut(const BattleWorld& world, const Vector3& place);

} // namespace game
