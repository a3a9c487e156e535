/*
 * Moves quests on from task to task in two steps. count leaves the log alone and gives copies of
 * the entries that change, with the next task behind each one that gets done. take writes such
 * changes into a log, removes what is done and remembers finished daily and NPC quests.
 */
#include "state/quests/QuestProgress.h"

#include <algorithm>

#include "data/framework/Data.h"
#include "data/quests/QuestTable.h"
#include "state/quests/QuestTotalInfo.h"
#include "state/quests/ScrollQuestInfo.h"

namespace game {

using QuestProgress::Quests;

// Null at the end of the chain. A daily quest stands alone.
static std::shared_ptr<QuestInfo> taskAfter(const QuestInfo& task) {
    if (!QuestProgress::isLast(task)) return std::make_shared<QuestInfo>(task, task.taskIdx + 1);
    const QuestData* const next =
        task.category() == QuestCategory::Daily ? nullptr : Data::QuestTable()->getNextQuest(task.questId);
    return next ? std::make_shared<QuestInfo>(*next) : nullptr;
}

bool QuestProgress::isLast(const QuestInfo& task) {
    return !task.data() || !task.data()->getTask(task.taskIdx + 1);
}

void QuestProgress::accept(QuestTotalInfo& log, ScrollQuestInfo& scrolls,
                           const std::shared_ptr<QuestInfo>& quest) {
    if (quest->category() == QuestCategory::Scroll) {
        // Must come before setQuest, or the new quest, a scroll quest too, would be dropped with
        // the old one.
        dropAll(log, QuestCategory::Scroll);
        scrolls.Reduce(quest->questId, 1);
    }
    log.setQuest(quest);
}

void QuestProgress::dropAll(QuestTotalInfo& log, QuestCategory category) {
    std::erase_if(log.quests, [=](const auto& quest) { return quest->category() == category; });
}

Quests QuestProgress::count(const QuestTotalInfo& log, QuestTaskType type, const Test& counts) {
    Quests changes;
    for (const auto& quest : log.quests) {
        const QuestTask* const task = quest->task();
        if (!task || task->type != type || quest->completed() || !counts(*quest, *task)) continue;
        // A copy, so that the log stays as it is until take. For a task that needs 3 and stands at
        // 2, the result holds this task at 3 and then the next one at 0.
        const auto& changed = changes.emplace_back(std::make_shared<QuestInfo>(*quest));
        if (type == QuestTaskType::CharacterLevelUp) {
            changed->setPreCompletedQuest(); // the level is no number of times
        } else {
            ++changed->cur;
        }
        if (!changed->completed()) continue;
        // changed refers into the vector, which push_back may move. It must not be used after
        // this.
        if (const auto next = taskAfter(*changed)) changes.push_back(next);
    }
    return changes;
}

Quests QuestProgress::take(QuestTotalInfo& log, const List<std::shared_ptr<QuestInfo>>& changes) {
    for (const auto& change : changes) {
        // Copied, so that the log does not share its entries with the list of changes.
        if (change) log.setQuest(std::make_shared<QuestInfo>(*change));
    }
    Quests done;
    const auto isNamed = [&](const QuestInfo& quest) {
        return std::ranges::any_of(changes, [&](const auto& change) {
            return change && change->questId == quest.questId && change->taskIdx == quest.taskIdx;
        });
    };
    const auto isDone = [&](const auto& quest) {
        // A precompleted task already has its full progress and would count as done at once. It
        // stays in the log until a change names the same quest and task.
        const bool isAwaited = quest->isPreCompleted() && !isNamed(*quest); // other news do not end it
        return quest->data() && quest->completed() && !isAwaited;
    };
    // Copied out before the same test erases them, so what is returned is just what left the log.
    std::ranges::copy_if(log.quests, std::back_inserter(done), isDone);
    std::erase_if(log.quests, isDone);
    for (const auto& task : done) {
        const bool isRemembered =
            task->category() == QuestCategory::Daily || task->category() == QuestCategory::NpcQuest;
        // Only the last task completes a quest; an earlier one would mark it too soon.
        if (isRemembered && isLast(*task)) log.AddCompleted(task->questId);
    }
    return done;
}

} // namespace game
