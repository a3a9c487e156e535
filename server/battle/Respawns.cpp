/*
 * Brings dead monsters back when their time has come. The time is fixed when a death is added, so
 * later changes in the number of hunters do not move it; update then adds the monsters that are
 * due.
 */
#include "server/battle/Respawns.h"

#include <algorithm>

#include "core/time/TimeUtil.h"
#include "data/field/FieldData.h"
#include "data/field/spawns/SpawnInfoData.h"
#include "server/battle/FieldBattle.h"

namespace game {

// Bosses, and those that have their hours, let nobody hasten them.
static DateTimeOffset timeOf(const SpawnPointData& point, float hunters) {
    const DateTimeOffset now = TimeUtil::Now();
    if (!point.spawnInfoData()->spawnTimeInSecOfDay.empty()) return point.GetSpawnTime(now);
    const float haste = point.boss ? 1.0f : hunters;
    // A delay of 60 seconds with 3 hunters becomes 20. As a divisor, hunters must be above zero.
    return now + TimeUtil::SecondsToTicks(point.respawnDelay() / haste);
}

void Respawns::add(const SpawnPointData& point, float hunters) {
    if (!point.respawnDisabled()) waiting_.push_back({&point, timeOf(point, hunters)});
}

void Respawns::update() {
    const DateTimeOffset now = TimeUtil::Now();
    std::erase_if(waiting_, [&](const Respawn& respawn) {
        // A monster that is due still waits while a unit with its uid is in the world, and is
        // tried again at the next update.
        const bool hasCorpse = battle_.world().findMonster(respawn.point->monsterUid) != nullptr;
        if (respawn.time > now || hasCorpse) return false;
        battle_.rules.addMonster(*respawn.point, true);
        return true;
    });
}

} // namespace game
