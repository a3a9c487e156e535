/*
 * Counts events towards the tasks of a team's quests and pays out the quests that end. A kill or a
 * visit becomes a test that picks the matching tasks; progress counts them, tells the new numbers,
 * takes what is finished and then goes through the reward tasks in the same way.
 */
#include "tools/Battle/QuestLog.h"

#include <algorithm>

#include "core/text/Format.h"
#include "data/framework/Data.h"
#include "data/quests/QuestData.h"
#include "data/quests/QuestTable.h"
#include "state/TeamInfo.h"
#include "tools/Battle/Loot.h"

namespace game {

namespace {

// The person or the monsters that the task is about.
std::string targetOf(const QuestTask& task) {
    std::string text = task.npcId.get();
    // With no npcId and two races this gives "A or B"; with an npcId, that comes first and each
    // race follows after " or ".
    for (const RaceType& race : task.raceTypes) text += (text.empty() ? "" : " or ") + race.ToString();
    return text;
}

} // namespace

QuestLog::QuestLog(TeamInfo& team, Say say) : team_(team), say_(std::move(say)) {
    // A team that has quests already keeps them as they are; nothing is added, not even the daily
    // ones.
    if (!team_.quest.quests.empty()) return;
    team_.quest.initQuest();
    for (const QuestData* daily : Data::QuestTable()->InitQuests_Daily(team_.level())) {
        team_.quest.AddQuest(daily->id, 0, 0);
    }
}

void QuestLog::killed(const RaceType& race) {
    progress(QuestTaskType::HuntMonster, [&](const QuestInfo&, const QuestTask& task) {
        return std::ranges::find(task.raceTypes, race) != task.raceTypes.end();
    });
}

void QuestLog::visited(std::string_view npcId) {
    progress(QuestTaskType::VisitNpc,
             [&](const QuestInfo&, const QuestTask& task) { return task.npcId == npcId; });
}

void QuestLog::progress(QuestTaskType type, const QuestProgress::Test& counts) {
    const auto changes = QuestProgress::count(team_.quest, type, counts);
    for (const auto& quest : changes) {
        if (quest->cur == 0 || type == QuestTaskType::Reward) continue; // it begins, or ends
        say_(format("Quest {0}, {1}: ", quest->questId, targetOf(*quest->task())) +
             format("{0} of {1}", quest->cur, quest->task()->reqValue));
    }
    // A finished step that is not the last of its quest passes silently; the last one brings the
    // quest's reward.
    for (const auto& done : QuestProgress::take(team_.quest, changes)) {
        if (!QuestProgress::isLast(*done)) continue;
        say_(format("Quest {0} is done", done->questId));
        Loot::give(team_, done->data()->reward, say_);
    }
    // The call below comes back here with Reward and stops, so each event causes one further pass
    // and no endless recursion.
    if (type == QuestTaskType::Reward) return;
    progress(QuestTaskType::Reward, [](const QuestInfo&, const QuestTask&) { return true; }); // at once
}

} // namespace game
