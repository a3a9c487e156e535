/*
 * Syncs the count, which also carries the completion mark -1.
 */
#include "records/quests/QuestScrollSchema.h"

#include "sync/ISynchronizer.h"

namespace game {

void QuestScrollSchema::doSync(ISynchronizer& s) {
    s.sync("num", num);
}

} // namespace game
