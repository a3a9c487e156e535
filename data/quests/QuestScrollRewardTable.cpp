/*
 * Reads and syncs the rewards of quest scrolls, a list of items under each id.
 */
#include "data/quests/QuestScrollRewardTable.h"

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

void QuestScrollRewardItem::cells(CSVCells& c) {
    c(prob);
    c(min);
    c(max);
}

void QuestScrollRewardItem::sync(ISynchronizer& s) {
    s.sync("min", min);
    s.sync("max", max);
    s.sync("prob", prob);
}

void QuestScrollProb::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.sync("prob", prob);
}

bool QuestScrollRewardData::cells(CSVCells& c) {
    c(id);
    c.nextLines(items);
    // The items are read even when the id is empty, as the test comes after them.
    return !id.empty();
}

void QuestScrollRewardData::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.sync("items", items);
}

} // namespace game
