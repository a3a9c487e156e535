/*
 * Syncs a dungeon wave with its quest tasks. The header only declares QuestTask, so its full type
 * is included here for the list.
 */
#include "data/field/points/AreaData.h"

#include "data/quests/QuestTask.h"
#include "sync/ISynchronizer.h"

namespace game {

void AreaData::sync(ISynchronizer& s) {
    s.sync("area", area);
    s.sync("pos", pos);
    s.sync("angle", angle);
    s.sync("gapx", gapx);
    s.sync("gapz", gapz);
    s.sync("startDelayInSec", startDelayInSec);
    s.sync("limittime", limittime);
    s.sync("predialog", predialog);
    s.sync("postdialog", postdialog);
    s.sync("tasks", tasks);
}

} // namespace game
