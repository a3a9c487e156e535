#pragma once

#include <functional>

namespace game {

class NpcPointData;
class Player;
struct Vector3;

// Whether a character stands beside what its client walks to first, with some metres of patience: it may have
// been pushed meanwhile, and networks hold up the end of its way.
bool isBeside(const Player& player, const Vector3& place, float operateDist = 0);
// Whether the player is beside any such point of his field.
bool isBeside(const Player& player, const std::function<bool(const NpcPointData&)>& isIt);

} // namespace game
