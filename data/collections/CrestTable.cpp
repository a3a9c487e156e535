#include "data/collections/CrestTable.h"

#include <numeric>

#include "core/generic/Exception.h"
#include "records/units/MonsterInfo.h"

namespace game {

void CrestTable::ApplyStaticBuff(MonsterInfo& info, std::span<const int32_t> counts) const {
    int32_t lines = std::accumulate(counts.begin(), counts.end(), 0);
    for (const SkillBuffUnit& buff : bingoBuff_Amount) {
        if (lines-- <= 0) break;
        info.addStaticBufs(buff);
    }
}

void CrestTable::doSync(ISynchronizer&) {
    throw NotImplementedException();
}

} // namespace game
