/*
 * Derives the storm's size and its moments of damage from the time since spawnedTime_, and not
 * from the sum of frame times. Copies with the same synced values and the same clock therefore
 * agree, however often each is updated. This code hurts nobody itself: it tells the view when.
 */
#include "battle/entities/Storm.h"

#include <algorithm>

#include "battle/entities/FieldObjectProxies.h"
#include "core/ids/Uid.h"
#include "core/math/ToInteger.h"
#include "core/time/TimeUtil.h"
#include "sync/ISynchronizer.h"

namespace game {

Storm::Storm(BattleWorld& world) : Entity(world) {
    setProxy(nullProxy<IStormProxy>());
}

Storm::Storm(std::shared_ptr<IStormProxy> proxy, BattleWorld& world, int64_t spawnedTime, float radius,
             float reduceSpeed, float damageInterval)
    : Entity(world),
      uid_(Uid::genMon(Uid::Etc)),
      spawnedTime_(spawnedTime),
      initRadius_(radius),
      reduceSpeed_(reduceSpeed),
      damageInterval_(damageInterval) {
    setProxy(std::move(proxy));
}

float Storm::GetElapsedTime() const {
    return TimeUtil::TickToSeconds(TimeUtil::GetCurrentTick() - spawnedTime_);
}

float Storm::radius() const {
    // From 100 m at 2 m/s it is 40 m after 30 s, and stays 0 from 50 s on.
    return std::max(0.0f, initRadius_ - GetElapsedTime() * reduceSpeed_);
}

void Storm::Damage() {
    if (const auto view = getProxy<IStormProxy>()) view->Damage();
}

void Storm::update(float /*deltaTimeOri*/, int64_t /*now*/) {
    // Keeps 0 out of the division below, and NaN too, for which a test with <= 0 would fail.
    if (!(damageInterval_ > 0)) return;
    // The elapsed time is negative until the storm begins.
    const auto count = std::max(toInteger<int32_t>(GetElapsedTime() / damageInterval_), 0);
    // With an interval of 5 s, a step from 5 s to 15 s takes the count from 1 to 3 and calls
    // Damage once.
    if (count == count_) return;
    count_ = count;
    Damage();
}

void Storm::sync(ISynchronizer& s) {
    Entity::sync(s);
    s.sync("_uid", uid_);
    s.sync("_initRadius", initRadius_);
    s.sync("_reduceSpeed", reduceSpeed_);
    s.sync("_spawnedTime", spawnedTime_);
    s.sync("_damageInterval", damageInterval_);
}

} // namespace game
