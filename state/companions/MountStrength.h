#pragma once

#include <cstdint>

namespace game {

class Monster;
class TeamInfo;
class VehicleSchema;

// Mounts tire when they are ridden, and recover when they are not. A server and its clients count alike.
namespace MountStrength {

// Counts for all mounts of the character how they tire or recover, up to now, in ticks. The unit is its own;
// null outside battles.
void count(const TeamInfo& team, const Monster* unit, int64_t now);

// An exhausted one throws its rider off, and takes him again once it has recovered a little.
bool isExhausted(const VehicleSchema& mount);
bool mayBeRidden(const VehicleSchema& mount);

// The one that carries the unit, null for none.
VehicleSchema* riddenBy(const TeamInfo& team, const Monster* unit);

} // namespace MountStrength
} // namespace game
