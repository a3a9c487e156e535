#include "state/quests/QuestTotalInfo.h"

#include "records/base/SyncRows.h"

namespace game {

void QuestTotalInfo::sync(ISynchronizer& s) {
    syncRows(s, "quests", quests);
    s.sync("completeds", completeds);
}

} // namespace game
