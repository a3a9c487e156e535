/*
 * Passes the main quest and the three daily slots to the synchronizer. The slots are separate
 * fields, not a list, so each has its own four names ending in its number, and a field added to a
 * slot needs a line for all three.
 */
#include "records/quests/QuestSchema.h"

#include "sync/ISynchronizer.h"

namespace game {

void QuestSchema::doSync(ISynchronizer& s) {
    s.sync("mainQuestId", mainQuestId);
    s.sync("mainQuestTask", mainQuestTask);
    s.sync("mainQuestCur", mainQuestCur);
    s.sync("dailyQuestId0", dailyQuestId0);
    s.sync("dailyQuestTask0", dailyQuestTask0);
    s.sync("dailyQuestProgress0", dailyQuestProgress0);
    s.sync("dailyQuestExpired0", dailyQuestExpired0);
    s.sync("dailyQuestId1", dailyQuestId1);
    s.sync("dailyQuestTask1", dailyQuestTask1);
    s.sync("dailyQuestProgress1", dailyQuestProgress1);
    s.sync("dailyQuestExpired1", dailyQuestExpired1);
    s.sync("dailyQuestId2", dailyQuestId2);
    s.sync("dailyQuestTask2", dailyQuestTask2);
    s.sync("dailyQuestProgress2", dailyQuestProgress2);
    s.sync("dailyQuestExpired2", dailyQuestExpired2);
}

} // namespace game
