/*
 * Turns each deed of a character into progress and pays out what that progress reaches. did passes
 * the task to the achievements, the daily missions and the battle pass in turn. The first two
 * share count, as their progress has the same shape, while the pass keeps its values by place in
 * its row. Rewards go through Loot into the same team that holds the progress.
 */
#include "tools/Battle/Achievements.h"

#include "core/text/Format.h"
#include "data/events/BattlePassTable.h"
#include "data/framework/Data.h"
#include "data/quests/AchievementTable.h"
#include "state/TeamInfo.h"
#include "state/rewards/RewardInfo.h"
#include "tools/Battle/Loot.h"

namespace game {

Achievements::Achievements(TeamInfo& team, Say say) : team_(team), say_(std::move(say)) {
    // Made here so that the pass has an event to belong to. Init has to run before the first deed,
    // because countInPass uses the pass's row without a test for null.
    const auto event = std::make_shared<EventDataInfo>();
    event->eventId = 1;
    event->eventType = EventDataType::BattlePass;
    event->checkValue = 1; // the pass
    pass_.Init(event, 0);
}

void Achievements::did(AchievementTaskType task) {
    const AchievementTable& table = *Data::AchievementTable();
    count(table.GetAchievementByType(task), team_.achievement);
    count(table.GetDailyMissionByType(task), team_.dailymission);
    countInPass(task);
}

template <class Progress>
void Achievements::count(const AchievementData* row, Progress& progress) {
    // No row means that nothing counts this task.
    if (!row) return;
    const int32_t done = progress.addProgress(row->id, 1)->progress, step = progress.getStep(row->id);
    // Reaches at most one step for each deed, and none after the last. If the first step needs 10,
    // the tenth deed gives done 10 at step 0 and moves on to step 1; the count is not set back
    // here.
    if (step >= row->getStepCount() || done < row->getReqNum(step)) return;
    progress.setStep(row->id, step + 1);
    say_(format("{0} {1}, {2} {3}: reached", row->type, row->id, row->taskType, done));
    Loot::give(team_, {row->getStepReward(step)}, say_);
}

void Achievements::countInPass(AchievementTaskType task) {
    const BattlePassData& row = *pass_.BattlePassData();
    for (std::size_t i = 0; i < row.achievements.size(); ++i) {
        const auto place = static_cast<int32_t>(i);
        if (row.achievements[i].taskType != task) continue;
        pass_.SaveValue(team_, account_, place, pass_.GetValue(team_, account_, place) + 1, true);
    }
    // Follows the counting, so that points from this very deed can open a reward at once. The
    // passed false stands for the free rewards, and places count from 0 while the printed number
    // counts from 1.
    for (std::size_t i = 0; i < row.freeRewards.size(); ++i) {
        const auto place = static_cast<int32_t>(i);
        if (!pass_.IsRewardAvailable(team_, account_, false, place)) continue;
        say_(format("Battle pass: reward {0} at {1} points", place + 1,
                    pass_.GetTotalEarnedPoint(team_, account_)));
        Loot::give(team_, pass_.MakeRewards(team_, account_, false, place).get(), say_);
        pass_.ReceiveReward(team_, account_, false, place);
    }
}

} // namespace game
