#include "tools/Battle/QuestLog.h"

#include <algorithm>

#include "core/random/MersenneTwister.h"
#include "core/text/Format.h"
#include "data/framework/Data.h"
#include "data/quests/QuestData.h"
#include "data/quests/QuestTable.h"
#include "data/rewards/RewardTable.h"
#include "state/TeamInfo.h"
#include "state/quests/QuestInfo.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoCreator.h"

namespace game {

QuestLog::QuestLog(TeamInfo& team, Say say) : team_(team), say_(std::move(say)) {
    if (team_.quest.quests.empty()) team_.quest.initQuest();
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
        say_(format("Quest {0}: {1} of {2}", quest->questId, quest->cur, std::max(task->reqValue, 1)));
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
    const auto rewards = Data::RewardTable()->BuildRewardList(row.reward);
    const auto reward = RewardInfoCreator::createRewardInfo(MersenneTwister::instance, team_, -1,
                                                            RewardInfoCreator::BonusInfo::Null, rewards, 0);
    if (reward) team_.applyReward(reward.get());
    say_(format("Quest {0} is done, the character is at level {1} with {2} gold", row.id, team_.level(),
                team_.getPoint(RewardType::Gold)));
    if (const QuestData* const next = Data::QuestTable()->getNextQuest(row.id)) {
        team_.quest.AddQuest(next->id, 0, 0);
    }
}

} // namespace game
