/*
 * Gives the quest dungeons one shared sync: the field's data first, then what syncKind adds for
 * the kind, then the protected uids. Since sync is final, a new kind can add its fields only
 * through syncKind.
 */
#include "data/field/kinds/QuestDungeonData.h"

#include <algorithm>

#include "data/quests/ContentType.h"
#include "sync/ISynchronizer.h"

namespace game {

bool QuestDungeonBase::isVip(uint64_t entityId) const {
    return std::ranges::find(vipIds, entityId) != vipIds.end();
}

ContentType QuestDungeonBase::GetContentType() const {
    return ContentType::None;
}

void QuestDungeonBase::sync(ISynchronizer& s) {
    FieldData::sync(s);
    syncKind(s);
    s.sync("vipIds", vipIds);
}

void QuestDungeonDefenseData::syncKind(ISynchronizer& s) {
    s.sync("totalTime", totalTime);
}

void QuestDungeonSingleBossData::syncKind(ISynchronizer& s) {
    s.sync("bossId", bossId);
    // The key is not spelled like the member, so renaming the member must leave the key alone.
    s.sync("bossClearHpRate", clearBossHpRate);
}

} // namespace game
