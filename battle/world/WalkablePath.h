#pragma once

#include "battle/world/NavPath.h"

namespace game {

// A path like that of NavPath::buildPath, but none on which one is held up. That leads from cell to cell, so
// whoever begins at the edge of his may rub against a tree for good.
NavPath walkablePath(const BattleWorld& world, const Vector3& from, const Vector3& to);

} // namespace game
