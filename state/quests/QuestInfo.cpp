#include "state/quests/QuestInfo.h"

#include "sync/ISynchronizer.h"

namespace game {

void QuestInfo::sync(ISynchronizer& s) {
    s.sync("questId", questId);
    s.sync("taskIdx", taskIdx);
    s.sync("cur", cur);
}

} // namespace game
