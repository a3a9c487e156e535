#include "data/collections/CrestBuffTable.h"

#include "records/units/MonsterInfo.h"

namespace game {

void CrestBuffData::sync(ISynchronizer&) {
    throw NotImplementedException();
}

void CrestBuffTable::ApplyStaticBuff(MonsterInfo& info, int32_t id) const {
    if (const CrestBuffData* const crest = Get(id)) info.addStaticBufs(crest->buff);
}

} // namespace game
