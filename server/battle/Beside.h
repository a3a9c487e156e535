#pragma once

#include <functional>

namespace game {

class NpcPointData;
class Player;
struct Vector3;

// Whether the player's character is near enough to use what stands at `place`. Clients walk up to it before
// they ask. Some metres more are allowed, because the server may not know the end of that way yet.
bool isBeside(const Player& player, const Vector3& place, float operateDist = 0);
// Whether the character is near enough to any point of its field for which `isIt` is true.
bool isBeside(const Player& player, const std::function<bool(const NpcPointData&)>& isIt);

} // namespace game
