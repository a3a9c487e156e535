#include "tools/Battle/QuestLog.h"

#include <algorithm>

#include "core/text/Format.h"
#include "data/framework/Data.h"
#include "data/quests/QuestData.h"
#include "data/quests/QuestTable.h"
#include "state/TeamInfo.h"
#include "state/quests/QuestInfo.h"
#include "tools/Battle/Loot.h"

namespace game {

namespace {

// Whom it is about.
std::string targetOf(const QuestTask& task) {
    std::string text = task.npcId.get();
    for (const RaceType& race : task.raceTypes) text += (text.empty() ? "" : " or ") + race.ToString();
    return text;
}

} // namespace

QuestLog::QuestLog(TeamInfo& team, Say say) : team_(team), say_(std::move(say)) {
    if (!team_.quest.quests.empty()) return;
    team_.quest.initQuest();
    for (const QuestData* daily : Data::QuestTable()->InitQuests_Daily(team_.level())) {
        team_.quest.AddQuest(daily->id, 0, 0);
    }
}

void QuestLog::killed(const RaceType& race) {
    progress(QuestTaskType::HuntMonster, [&](const QuestTask& task) {
        return std::ranges::find(task.raceTypes, race) != task.raceTypes.end();
    });
}

void QuestLog::visited(std::string_view npcId) {
    progress(QuestTaskType::VisitNpc, [&](const QuestTask& task) { return task.npcId == npcId; });
}

void QuestLog::progress(QuestTaskType type, const std::function<bool(const QuestTask& task)>& counts) {
    const auto quests = team_.quest.quests; // a finished one leaves the list
    for (const auto& quest : quests) {
        const QuestTask* const task = quest->task();
        if (!task || task->type != type || !counts(*task)) continue;
        ++quest->cur;
        say_(format("Quest {0}, {1}: ", quest->questId, targetOf(*task)) +
             format("{0} of {1}", quest->cur, std::max(task->reqValue, 1)));
        if (!quest->completed()) continue;
        if (quest->data()->getTask(quest->taskIdx + 1)) {
            ++quest->taskIdx;
            quest->cur = 0;
        } else {
            finish(*quest);
        }
    }
}

void QuestLog::finish(const QuestInfo& quest) {
    const QuestData& row = *quest.data();
    team_.quest.removeQuest(row.id);
    say_(format("Quest {0} is done", row.id));
    Loot::give(team_, row.reward, say_);
    if (row.category == QuestCategory::Daily) {
        team_.quest.AddCompleted(row.id);
        return;
    }
    if (const QuestData* const next = Data::QuestTable()->getNextQuest(row.id)) {
        team_.quest.AddQuest(next->id, 0, 0);
    }
}

} // namespace game
