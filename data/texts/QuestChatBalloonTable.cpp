/*
 * Reads and syncs the messages for a task of a quest, and packs both numbers into one id.
 */
#include "data/texts/QuestChatBalloonTable.h"

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

void QuestChatBalloonData::SetNation(LanguageType nation) {
    for (LocalStringSet& msg : msgs) msg.SetNation(nation);
}

void QuestChatBalloonData::SetId(int32_t id) {
    // Undoes GetId: 1203 becomes quest 12 and task 3. A task of 100 or more would run into the
    // quest's number.
    questId = id / 100;
    taskIdx = id % 100;
}

bool QuestChatBalloonData::cells(CSVCells& c) {
    c(questId);
    c(taskIdx);
    c(targetId);
    c.lines(msgs);
    return questId != 0;
}

void QuestChatBalloonData::sync(ISynchronizer& s) {
    s.sync("questId", questId);
    s.sync("taskIdx", taskIdx);
    s.sync("targetId", targetId);
    s.sync("msgs", msgs);
}

} // namespace game
