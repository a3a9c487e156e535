#include "server/battle/deaths/Respawns.h"

#include <algorithm>

#include "battle/monsters/Monster.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldData.h"
#include "data/field/spawns/SpawnInfoData.h"
#include "server/battle/FieldBattle.h"

namespace game {

// When the monster comes back. The more players hunt there, the sooner, but not for bosses and those with
// fixed times.
static DateTimeOffset timeOf(const SpawnPointData& point, float hunters) {
    const DateTimeOffset now = TimeUtil::Now();
    if (const auto* const boss = dynamic_cast<const FieldBossPointData*>(&point))
        return boss->getNextSpawnTime(now, false);
    if (!point.spawnInfoData()->spawnTimeInSecOfDay.empty()) return point.GetSpawnTime(now);
    const float haste = point.boss ? 1.0f : hunters;
    return now + TimeUtil::SecondsToTicks(point.respawnDelay() / haste);
}

void Respawns::add(const SpawnPointData& point, float hunters) {
    if (!point.spawnInfoData() || point.respawnDisabled()) return;
    if (std::ranges::find(waiting_, &point, &Respawn::point) == waiting_.end())
        waiting_.push_back({&point, timeOf(point, hunters)});
}

void Respawns::begin(const SpawnPointData& point) {
    const SpawnInfoData* const row = point.spawnInfoData();
    if (!row || row->spawnTimeInSecOfDay.empty()) return add(point, 1);
    const float stays = point.keepTime > 0 ? point.keepTime : float{TimeUtil::Const_SecPerDay};
    waiting_.push_back({&point, point.GetSpawnTime(TimeUtil::Now() + TimeUtil::SecondsToTicks(-stays))});
}

void Respawns::update() {
    const DateTimeOffset now = TimeUtil::Now();
    std::vector<const SpawnPointData*> due;
    std::erase_if(waiting_, [&](const Respawn& respawn) {
        const bool isThere = battle_.world().findMonster(respawn.point->monsterUid) != nullptr;
        if (respawn.time > now || isThere) return false;
        due.push_back(respawn.point);
        return true;
    });
    for (const SpawnPointData* const point : due) {
        battle_.rules.addMonster(*point, true);
        if (const auto* const boss = dynamic_cast<const FieldBossPointData*>(point)) stay(*boss);
    }
}

// Limits the stay of a boss that leaves after a while. It comes back at its time, whether it was killed or
// not.
void Respawns::stay(const FieldBossPointData& point) {
    Monster* const boss = battle_.world().findMonster(point.monsterUid);
    if (!boss || point.keepTime <= 0) return;
    boss->setSpawnKeepDuration(point.keepTime);
    battle_.refresh(*boss);
    waiting_.push_back({&point, point.getNextSpawnTime(TimeUtil::Now(), true)});
}

} // namespace game
