#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "core/containers/Maybe.h"

namespace game {

class QuestInfo;
class QuestTask;
class QuestTotalInfo;
class ScrollQuestInfo;
enum class QuestCategory : int32_t;
enum class QuestTaskType : int32_t;

// The way of quests from task to task. A server counts, and sends what that changes; then both sides take the
// changes over.
namespace QuestProgress {

using Quests = std::vector<std::shared_ptr<QuestInfo>>;

// What changes when something happens that counts once in the current tasks of that type which pass the test.
// Behind a task that is done follows the next one of its quest, or the first one of the quest that it opens.
using Test = std::function<bool(const QuestInfo& quest, const QuestTask& task)>;
Quests count(const QuestTotalInfo& log, QuestTaskType type, const Test& counts);

// Gives the tasks that are done, which are no longer in the log.
Quests take(QuestTotalInfo& log, const List<std::shared_ptr<QuestInfo>>& changes);

// A character takes on a quest. One from a scroll uses that up, and takes the place of another such.
void accept(QuestTotalInfo& log, ScrollQuestInfo& scrolls, const std::shared_ptr<QuestInfo>& quest);
void dropAll(QuestTotalInfo& log, QuestCategory category);

bool isLast(const QuestInfo& task); // of its quest, which ends with it

} // namespace QuestProgress
} // namespace game
