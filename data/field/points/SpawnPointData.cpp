/*
 * Looks up a spawn point's table row and works out from it when the monster appears next. Fixed
 * times of the day take precedence over the random delay, and both GetSpawnTime and
 * getNextSpawnTime hand them to nextTimeOfDay. The row is looked up on each call and not kept in
 * the point.
 */
#include "data/field/points/SpawnPointData.h"

#include <algorithm>

#include "core/log/Logger.h"
#include "core/random/MersenneTwister.h"
#include "core/text/Format.h"
#include "core/time/TimeUtil.h"
#include "data/field/spawns/SpawnInfoTable.h"
#include "data/framework/Data.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

// Stands in SpawnInfoTable::none for a missing row, so callers can read its fields without a null
// check.
const SpawnInfoData& rowOf(const SpawnPointData& point) {
    const SpawnInfoData* const row = point.spawnInfoData();
    return row ? *row : SpawnInfoTable::none;
}

// The first of the times of the day that `isNext(seconds, secondsOfNow)`, or the first one tomorrow. There is
// at least one.
template <class IsNext>
DateTimeOffset nextTimeOfDay(std::vector<int32_t> times, const DateTimeOffset& now, IsNext isNext) {
    std::ranges::sort(times); // their order in the table is that of another time zone
    const DateTimeOffset today = now.toLocal();
    // Fractions of a second are cut off, so at 21:00:00.5 a time of 21:00:00 still equals now.
    const int64_t secondsOfNow = today.timeOfDay() / DateTimeOffset::ticksPerSecond;
    const auto next = std::ranges::find_if(times, [&](int32_t time) { return isNext(time, secondsOfNow); });
    // With 09:30 and 21:00 in the list, 22:00 finds nothing left today and gets tomorrow's
    // midnight plus 34200 seconds. The list must not be empty, as times[0] is read then.
    const int64_t date = today.midnight() + (next == times.end() ? DateTimeOffset::ticksPerDay : 0);
    const int32_t time = next == times.end() ? times[0] : *next;
    return DateTimeOffset::local(date + time * DateTimeOffset::ticksPerSecond);
}

} // namespace

const SpawnInfoData* SpawnPointData::spawnInfoData() const {
    const auto* const table = Data::GetTable<SpawnInfoTable>();
    return table ? table->Get(spawnInfoId) : nullptr;
}

RaceType SpawnPointData::race() const {
    if (const SpawnInfoData* const row = spawnInfoData()) return row->race;
    Logger::Error(
        format("spawnInfoData: null, monsterUid:{0}, spawnInfoId:{1}", monsterUid, spawnInfoId.get()));
    return RaceType::create(spawnInfoId);
}

float SpawnPointData::respawnDelay() const {
    const SpawnInfoData& row = rowOf(*this);
    return MersenneTwister::instance.Next(row.respawndelayMin, row.respawndelayMax);
}

bool SpawnPointData::respawnDisabled() const {
    const SpawnInfoData& row = rowOf(*this);
    // Zero counts here but not in spawnDisabled: delays of 0 let the monster appear once, while a
    // negative delay keeps it away altogether. Fixed times override both.
    return row.spawnTimeInSecOfDay.empty() && (row.respawndelayMin <= 0 || row.respawndelayMax <= 0);
}

bool SpawnPointData::spawnDisabled() const {
    const SpawnInfoData& row = rowOf(*this);
    return row.spawnTimeInSecOfDay.empty() && (row.respawndelayMin < 0 || row.respawndelayMax < 0);
}

DateTimeOffset SpawnPointData::GetSpawnTime(const DateTimeOffset& nowDate) const {
    const List<int32_t>& times = rowOf(*this).spawnTimeInSecOfDay;
    if (times.empty()) return nowDate + TimeUtil::SecondsToTicks(respawnDelay());
    // A time equal to the current second still counts, so a monster due right now is not put off
    // until the next time.
    return nextTimeOfDay(*times, nowDate, std::greater_equal());
}

void SpawnPointData::sync(ISynchronizer& s) {
    s.sync("spawnInfoId", spawnInfoId);
    s.sync("area", area);
    s.sync("pos", pos);
    s.sync("angle", angle);
    s.sync("monsterUid", monsterUid);
    s.sync("assignment", assignment);
    s.sync("boss", boss);
    s.sync("keepTime", keepTime);
    s.sync("pathPoints", pathPoints);
    s.sync("teamFlag", teamFlag);
}

DateTimeOffset FieldBossPointData::getNextSpawnTime(const DateTimeOffset& utcNow, bool respawn) const {
    // The check for the row has to come first, because the lines below use it without another one.
    if (!spawnInfoData() || respawnDisabled())
        return TimeUtil::Now().toLocal() + 365 * DateTimeOffset::ticksPerDay;
    const List<int32_t>& times = spawnInfoData()->spawnTimeInSecOfDay;
    // Strictly later, unlike in GetSpawnTime: asked at 21:00:00, a boss due at 21:00 gets the time
    // after that, not the same one again.
    if (!times.empty()) return nextTimeOfDay(*times, utcNow, std::greater());
    // With a drawn delay of 600 and a keepTime of 300, a respawn lies 900 seconds ahead and a
    // first appearance 600.
    return utcNow + TimeUtil::SecondsToTicks(respawnDelay() + (respawn ? keepTime : 0));
}

} // namespace game
