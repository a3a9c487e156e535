/*
 * Lets a box take damage as storm intervals pass, which here means telling its view. update()
 * remembers its first time and compares the number of intervals since then with the last count.
 */
#include "battle/entities/DropBox.h"

#include "battle/entities/FieldObjectProxies.h"
#include "core/ids/Uid.h"
#include "core/math/ToInteger.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/modes/ShowDownSingleTable.h"
#include "sync/ISynchronizer.h"

namespace game {

DropBox::DropBox(BattleWorld& world) : Entity(world) {
    setProxy(nullProxy<IDropBoxProxy>());
}

DropBox::DropBox(std::shared_ptr<IDropBoxProxy> proxy, BattleWorld& world, float radius)
    : Entity(world), uid_(Uid::genMon(Uid::Etc)), radius_(radius) {
    setProxy(std::move(proxy));
}

void DropBox::Damage() {
    // There may be no view, for example once the entity has left the world.
    if (const auto view = getProxy<IDropBoxProxy>()) view->Damage();
}

void DropBox::update(float /*deltaTimeOri*/, int64_t now) {
    if (spawnedTime_ == 0) spawnedTime_ = now;
    const auto* const rules = Data::GetTable<ShowDownSingleTable>();
    // Written as a negation so that NaN is refused as well as 0 and negative intervals.
    if (!rules || !(rules->StormDamageInterval > 0)) return;
    const float elapsed = TimeUtil::TickToSeconds(now - spawnedTime_);
    const auto count = toInteger<int32_t>(elapsed / rules->StormDamageInterval);
    // With an interval of 3 seconds, a jump from 3 to 9 seconds takes the count from 1 to 3 and
    // causes one Damage(), not two.
    if (count == count_) return;
    count_ = count;
    Damage();
}

void DropBox::sync(ISynchronizer& s) {
    Entity::sync(s);
    s.sync("_uid", uid_);
    s.sync("_radius", radius_);
}

} // namespace game
