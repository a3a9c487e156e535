/*
 * Reads and syncs the chapters of quests and finds those of a field by going through the whole
 * table.
 */
#include "data/quests/QuestChapterTable.h"

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

bool QuestChapterData::cells(CSVCells& c) {
    c(id);
    c(fieldId);
    c(reward);
    return id != 0;
}

void QuestChapterData::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.sync("fieldId", fieldId);
    s.sync("reward", reward);
}

// Several chapters can share a field, hence the list, which is empty for a field without one.
std::vector<const QuestChapterData*> QuestChapterTable::getChaptersByField(std::string_view fieldId) const {
    std::vector<const QuestChapterData*> chapters;
    for (const QuestChapterData* chapter : GetAll()) {
        if (chapter->fieldId == fieldId) chapters.push_back(chapter);
    }
    return chapters;
}

} // namespace game
