#pragma once

#include <functional>

#include "data/field/points/NpcPointData.h"

namespace game {

class Player;

// Whether the player's character is near enough to use what stands at `place`. Clients walk up to it before
// they ask. Some metres more are allowed, because the server may not know the end of that way yet. A thing
// that can be used from further away than others says so by its `operateDist`, in metres.
bool isBeside(const Player& player, const Vector3& place, float operateDist = 0);
// Whether the character is near enough to any point of its field for which `isIt` is true.
bool isBeside(const Player& player, const std::function<bool(const NpcPointData&)>& isIt);

} // namespace game
