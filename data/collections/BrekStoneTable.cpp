#include "data/collections/BrekStoneTable.h"

#include <algorithm>

#include "records/units/MonsterInfo.h"

namespace game {

bool BrekStoneData::IsInEventTime(const DateTimeOffset& now) const {
    return eventStartTime <= now && (eventEndTime == DateTimeOffset() || eventEndTime >= now);
}

void BrekStoneData::sync(ISynchronizer&) {
    throw NotImplementedException();
}

void BrekStoneTable::ApplyStaticBuff(MonsterInfo& info, int32_t id, int32_t level,
                                     const DateTimeOffset& now) const {
    const BrekStoneData* const stone = Get(id);
    if (!stone || stone->buffs.empty() || !stone->IsInEventTime(now)) return;
    info.addStaticBufs(stone->buffs[std::clamp<int32_t>(level, 0, std::ssize(stone->buffs) - 1)]);
}

} // namespace game
