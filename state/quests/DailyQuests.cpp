/*
 * Makes completed daily quests available again and tells whether a quest is done for now.
 */
#include "state/quests/DailyQuests.h"

#include "data/framework/Data.h"
#include "data/quests/QuestTable.h"
#include "state/quests/QuestTotalInfo.h"

namespace game {

void reopenDailyQuests(QuestTotalInfo& log) {
    // Goes through a copy, since removing ids from the set that the loop runs over would break it.
    // Ids without a row stay.
    for (const int32_t id : HashSet(log.completeds)) {
        const QuestData* const quest = Data::QuestTable()->Get(id);
        if (quest && quest->category == QuestCategory::Daily) log.completeds.remove(id);
    }
}

bool isQuestDone(const QuestTotalInfo& log, const QuestData& quest) {
    return log.HasCleared(quest) ||
           (quest.category == QuestCategory::NpcQuest && log.completeds.contains(quest.id));
}

} // namespace game
