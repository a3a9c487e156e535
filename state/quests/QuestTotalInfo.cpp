/*
 * Holds the entries a character works on and answers from them what it has finished. Main and
 * special quests keep no list of finished ones: their ids rise along the story, so those below the
 * current id count as cleared. Daily quests are looked up in completeds instead. Entries must not
 * be null, since the loops follow each pointer unchecked; setQuestList takes nulls out before it
 * sorts.
 */
#include "state/quests/QuestTotalInfo.h"

#include <algorithm>

#include "data/framework/Data.h"
#include "data/quests/QuestTable.h"
#include "records/base/SyncRows.h"
#include "records/quests/QuestSchema.h"
#include "records/quests/QuestScrollSchema.h"

namespace game {

QuestTotalInfo::QuestTotalInfo(const QuestSchema& schema,
                               const std::vector<std::shared_ptr<QuestScrollSchema>>& scrolls) {
    for (const auto& scroll : scrolls) {
        // Some scroll rows are no scrolls but marks of a completed daily quest, with its id in
        // subId. ScrollQuestInfo leaves out these same rows.
        if (scroll->IsCompletedDailyQuest()) AddCompleted(scroll->subId);
    }
    AddQuest(schema.mainQuestId, schema.mainQuestTask, schema.mainQuestCur);
    AddQuest(schema.dailyQuestId0, schema.dailyQuestTask0, schema.dailyQuestProgress0);
    AddQuest(schema.dailyQuestId1, schema.dailyQuestTask1, schema.dailyQuestProgress1);
    AddQuest(schema.dailyQuestId2, schema.dailyQuestTask2, schema.dailyQuestProgress2);
}

void QuestTotalInfo::AddQuest(int32_t questId, int32_t task, int32_t cur) {
    const QuestTable* const table = Data::QuestTable();
    // An id of 0 is an empty slot of the schema, and like an id that the table does not know it
    // adds nothing.
    const QuestData* const row = table && questId != 0 ? table->Get(questId) : nullptr;
    if (!row) return;
    const auto quest = std::make_shared<QuestInfo>(*row);
    quest->taskIdx = task;
    quest->cur = cur;
    quests.push_back(quest);
}

void QuestTotalInfo::initQuest() {
    quests.clear();
    const QuestTable* const table = Data::QuestTable();
    const QuestData* const first = table ? table->InitQuest_Main() : nullptr;
    if (first) quests.push_back(std::make_shared<QuestInfo>(*first));
}

std::shared_ptr<QuestInfo> QuestTotalInfo::mainQuest() const {
    std::shared_ptr<QuestInfo> latest;
    for (const auto& quest : quests) {
        if (quest->category() != QuestCategory::Main) continue;
        // Several main entries may be there at once, such as a finished task's quest and the one
        // it opened. The highest id is the furthest.
        if (!latest || quest->questId > latest->questId) latest = quest;
    }
    return latest;
}

int32_t QuestTotalInfo::mainQuestId() const {
    const std::shared_ptr<QuestInfo> quest = mainQuest();
    return quest ? quest->questId : 0;
}

std::shared_ptr<QuestInfo> QuestTotalInfo::findQuest(int32_t id) const {
    // With several tasks of one quest in the list this gives the first of them. The overload with
    // taskIdx tells them apart.
    const auto found = std::ranges::find(quests, id, &QuestInfo::questId);
    return found == quests.end() ? nullptr : *found;
}

std::shared_ptr<QuestInfo> QuestTotalInfo::findQuest(int32_t id, int32_t taskIdx) const {
    const auto found = std::ranges::find_if(
        quests, [&](const auto& quest) { return quest->questId == id && quest->taskIdx == taskIdx; });
    return found == quests.end() ? nullptr : *found;
}

int32_t QuestTotalInfo::getSpecialQuestId(int32_t chapterId) const {
    int32_t id = 0;
    for (const auto& quest : quests) {
        const QuestData* const row = quest->data();
        if (row && row->category == QuestCategory::Special && row->chapter == chapterId) {
            id = std::max(id, quest->questId);
        }
    }
    return id;
}

void QuestTotalInfo::setQuestList(std::vector<std::shared_ptr<QuestInfo>> list) {
    quests = std::move(list);
    // Nulls go first, because the comparison follows both pointers. Tasks of the same quest
    // compare as equal, and the stable sort keeps them in the order they had.
    std::erase(quests, nullptr);
    std::ranges::stable_sort(quests, [](const auto& l, const auto& r) { return QuestInfo::compare(*l, *r); });
}

void QuestTotalInfo::setQuest(const std::shared_ptr<QuestInfo>& info) {
    bool known = false;
    for (const auto& quest : quests) {
        if (quest->questId != info->questId || quest->taskIdx != info->taskIdx) continue;
        // A known entry stays the same object and takes over only the progress, so its
        // precompleted mark remains, which QuestProgress::take relies on.
        quest->cur = info->cur;
        known = true;
    }
    // The log keeps the caller's own object here, not a copy, so later progress is written into
    // that one.
    if (!known) quests.push_back(info);
    setQuestList(std::move(quests));
}

std::shared_ptr<QuestInfo> QuestTotalInfo::removeQuest(int32_t questId) {
    const auto found = std::ranges::find(quests, questId, &QuestInfo::questId);
    if (found == quests.end()) return nullptr;
    const std::shared_ptr<QuestInfo> removed = *found;
    // Removes one entry only. Other tasks of the same quest stay in the list.
    quests.erase(found);
    return removed;
}

int32_t QuestTotalInfo::count(QuestCategory category) const {
    const auto count =
        std::ranges::count(quests, category, [](const auto& quest) { return quest->category(); });
    return static_cast<int32_t>(count);
}

bool QuestTotalInfo::HasSpecialQuest() const {
    return count(QuestCategory::Special) > 0;
}

int32_t QuestTotalInfo::countDailyQuests() const {
    return count(QuestCategory::Daily);
}

bool QuestTotalInfo::HasCleared(const QuestData& questData) const {
    switch (questData.category) {
        case QuestCategory::Main:
            // At main quest 120, quest 119 is cleared and 120 is not. Without a main quest the id
            // is 0, and no positive id lies below it.
            return questData.id < mainQuestId();
        case QuestCategory::Daily:
            return completeds.contains(questData.id);
        case QuestCategory::Special:
            // Compared within the chapter of the quest, so progress in one chapter clears nothing
            // in another.
            return questData.id < getSpecialQuestId(questData.chapter);
        default:
            return false;
    }
}

bool QuestTotalInfo::IsSpecialQuestAble(const QuestData& questData) const {
    return questData.category == QuestCategory::Special && getSpecialQuestId(questData.chapter) == 0;
}

void QuestTotalInfo::sync(ISynchronizer& s) {
    syncRows(s, "quests", quests);
    s.sync("completeds", completeds);
}

} // namespace game
