// What the rewards of achievements and daily missions change in the player's character.
#include "client/net/Replies.h"
#include "client/net/session/Session.h"
#include "client/news/NotifierManager.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/quests/AchievementTable.h"
#include "messages/achievements/Achievements.h"

namespace game {
namespace {

using namespace NetMsg;

void setStep(TeamInfo& mine, const AchievementData& data, int32_t step) {
    const bool isMission = data.type == AchievementType::DailyMission;
    isMission ? (void)mine.dailymission.setStep(data.id, step)
              : (void)mine.achievement.setStep(data.id, step);
    NotifierManager::Notify(isMission ? NotifyType::Mission : NotifyType::Achievement);
}

// A reply without a reward means that the reward waits until the bag has room.
void taken(TeamInfo& mine, const ReceiveAchievementReward& asked,
           const ReceiveAchievementReward::Result& reply) {
    const AchievementData* const data = Data::AchievementTable()->Get(asked.achievementId);
    if (!data || !reply.reward) return;
    setStep(mine, *data, reply.newstep);
    if (data->type == AchievementType::DailyMission) {
        mine.dailymission.setProgress(data->id, reply.progress);
    } else {
        mine.achievement.setProgress(data->id, reply.progress);
    }
    if (data->isUpdateReq()) Session::instance()->PlayTimeCheck = TimeUtil::GetCurrentUSec();
    Session::instance()->applyReward(reply.reward.get());
}

// After a step the client counts the time of play anew, from now on.
void allTaken(TeamInfo& mine, const ReceiveAchievementRewardAll&,
              const ReceiveAchievementRewardAll::Result& reply) {
    for (const auto& each : reply.newsteps) {
        const AchievementData* const data =
            each ? Data::AchievementTable()->Get(each->achievementId) : nullptr;
        if (data) setStep(mine, *data, each->step);
    }
    if (!reply.newsteps.empty()) Session::instance()->PlayTimeCheck = TimeUtil::GetCurrentUSec();
    for (const auto& reward : reply.rewards) Session::instance()->applyReward(reward.get());
}

const Replies achievements(taken, allTaken);

} // namespace
} // namespace game
