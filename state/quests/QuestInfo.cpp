/*
 * Ties a quest's id, task and progress to its row in the quest table. The row is looked up anew at
 * each call, so all that depends on it follows a changed questId or taskIdx.
 */
#include "state/quests/QuestInfo.h"

#include <tuple>

#include "data/framework/Data.h"
#include "data/quests/QuestTable.h"
#include "sync/ISynchronizer.h"

namespace game {

QuestInfo::QuestInfo(const QuestData& quest) : questId(quest.id), quest_(&quest) {}

QuestInfo::QuestInfo(const QuestInfo& other, int32_t taskIdx)
    : questId(other.questId), taskIdx(taskIdx), quest_(other.quest_) {}

const QuestData* QuestInfo::data() const {
    if (questId == 0) return nullptr;
    const QuestTable* const quests = Data::QuestTable();
    const QuestData* const row = quests ? quests->Get(questId) : nullptr;
    // The table's row wins. The one it was made from serves only when the table has none and
    // questId is still its id, which sync may have changed.
    return row || !quest_ || quest_->id != questId ? row : quest_;
}

const QuestTask* QuestInfo::task() const {
    const QuestData* const quest = data();
    return quest ? quest->getTask(taskIdx) : nullptr;
}

QuestCategory QuestInfo::category() const {
    const QuestData* const quest = data();
    return quest ? quest->category : QuestCategory::NotUse;
}

bool QuestInfo::completed() const {
    const QuestTask* const current = task();
    return !current || cur >= current->reqValue;
}

void QuestInfo::setPreCompletedQuest() {
    const QuestTask* const current = task();
    if (!current) return;
    cur = current->reqValue;
    isPreCompleted_ = true;
}

bool QuestInfo::compare(const QuestInfo& l, const QuestInfo& r) {
    const auto place = [](const QuestInfo& info) {
        // False sorts before true, so the first element puts quests with a row in front.
        return std::tuple(info.data() == nullptr, info.category(), info.questId);
    };
    return place(l) < place(r);
}

void QuestInfo::sync(ISynchronizer& s) {
    s.sync("questId", questId);
    s.sync("taskIdx", taskIdx);
    s.sync("cur", cur);
}

} // namespace game
