/*
 * Tracks the fatigue of a character's mounts from the time that passed since each was last
 * counted. One call of count serves all of them: the one that riddenBy finds tires, the others
 * recover. isExhausted and mayBeRidden only read the result, so it must be counted first.
 */
#include "state/companions/MountStrength.h"

#include <algorithm>

#include "battle/monsters/Monster.h"
#include "core/time/DateTimeOffset.h"
#include "data/pets/VehicleData.h"
#include "records/team/pets/VehicleSchema.h"
#include "state/TeamInfo.h"

namespace game {

constexpr float tiresPerSecond = 0.5f;
constexpr float restBeforeRiding = 0.1f; // of all its strength

static void count(VehicleSchema& mount, bool isRidden, int64_t now) {
    // The new time is noted in any case. A mount without an earlier time, or with one that is not
    // before now, only starts its clock here.
    const int64_t before = std::exchange(mount.lastUpdateTick, now);
    const VehicleData* const kind = mount.data();
    if (before <= 0 || before >= now || !kind) return;
    const auto seconds =
        static_cast<float>(static_cast<double>(now - before) / DateTimeOffset::ticksPerSecond);
    const float change = isRidden ? tiresPerSecond : -kind->recoverySpeed;
    mount.fatigue = std::clamp(mount.fatigue + change * seconds, 0.0f, mount.maxFatigue());
}

void MountStrength::count(const TeamInfo& team, const Monster* unit, int64_t now) {
    const VehicleSchema* const ridden = riddenBy(team, unit);
    for (const auto& mount : team.vehicleList) game::count(*mount, mount.get() == ridden, now);
}

bool MountStrength::isExhausted(const VehicleSchema& mount) {
    return mount.fatigue >= mount.maxFatigue();
}
bool MountStrength::mayBeRidden(const VehicleSchema& mount) {
    // The gap keeps a mount from changing at every count: with a maximum of 100 it is exhausted at
    // 100 and can be ridden again from 90 down.
    return mount.fatigue <= mount.maxFatigue() * (1 - restBeforeRiding);
}

VehicleSchema* MountStrength::riddenBy(const TeamInfo& team, const Monster* unit) {
    if (!unit || !unit->vehicle) return nullptr;
    const auto isIt = [&](const auto& mount) { return mount->type == unit->vehicle->id; };
    // The character may own several of the same type, so the selected one goes first.
    const auto selected = team.findVehicle(team.team.selectedVehicleId);
    if (selected && isIt(selected)) return selected.get();
    const auto found = std::ranges::find_if(team.vehicleList, isIt);
    return found == team.vehicleList.end() ? nullptr : found->get();
}

} // namespace game
