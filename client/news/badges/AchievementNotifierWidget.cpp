#include "client/news/badges/AchievementNotifierWidget.h"

#include <algorithm>

#include "client/net/session/Session.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(AchievementNotifierWidget, NotifierWidget, category)

template <class Rows>
static bool hasCompletable(const Rows& rows, AchievementCategory category) {
    return std::ranges::any_of(rows.infos, [=](const auto& entry) {
        const AchievementData* const data = Data::AchievementTable()->Get(entry.first);
        return data && data->category == category && entry.second->isCompletable();
    });
}

// Counted from a mark that the clock may not have reached yet, after it was set right.
static int32_t minutesPlayed() {
    const uint32_t since = Session::instance()->PlayTimeCheck, now = TimeUtil::GetCurrentUSec();
    return since == 0 || since > now ? 0 : static_cast<int32_t>((now - since) / 60);
}

// The server tells the time of play only now and then.
static bool hasPlayedEnough(const TeamInfo& mine) {
    const AchievementData* const mission =
        Data::AchievementTable()->GetDailyMissionByType(AchievementTaskType::PlayTimeTotal);
    if (!mission) return false;
    const int32_t step = mine.dailymission.getStep(mission->id);
    const int64_t minutes = int64_t{mine.dailymission.getProgress(mission->id)} + minutesPlayed();
    return step < mission->getStepCount() && minutes >= mission->getReqNum(step);
}

int32_t AchievementNotifierWidget::Check() {
    const TeamInfo* const mine = Session::getTeamInfo();
    if (!mine || types.empty()) return 0;
    if (types.front() == NotifyType::Achievement) return hasCompletable(mine->achievement, category);
    return hasCompletable(mine->dailymission, category) ||
           (category == AchievementCategory::Social && hasPlayedEnough(*mine));
}

} // namespace game
