#include "data/collections/CollectionTable.h"

#include "core/time/TimeUtil.h"
#include "records/units/MonsterInfo.h"

namespace game {

bool CollectionData::IsInEventTime(const DateTimeOffset& now) const {
    if (TimeUtil::ApplyLocalDiff(eventStartTime) > now) return false;
    return eventEndTime == DateTimeOffset() || TimeUtil::ApplyLocalDiff(eventEndTime) >= now;
}

void CollectionData::sync(ISynchronizer&) {
    throw NotImplementedException();
}

void CollectionTable::ApplyStaticBuff(MonsterInfo& info, int32_t id, int32_t /*value*/,
                                      const DateTimeOffset& now) const {
    const CollectionData* const collection = Get(id);
    if (!collection || !collection->IsInEventTime(now) || collection->IsContentLocked()) return;
    info.addStaticBufs(collection->buffs);
}

} // namespace game
