/*
 * Works out how far the character is with an achievement or mission, from the session's rows and,
 * for some, the minutes since the last play time mark.
 */
#include "client/news/AchievementStand.h"

#include "client/net/session/Session.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/quests/AchievementTable.h"
#include "records/quests/AchievementSchema.h"
#include "records/quests/DailyMissionSchema.h"

namespace game {

// The mark may be absent, and the clock may not have reached it yet after it was set right.
int32_t AchievementStand::minutesPlayed() {
    const uint32_t since = Session::HasInstance() ? Session::instance()->PlayTimeCheck : 0;
    const uint32_t now = TimeUtil::GetCurrentUSec();
    // Both times are unsigned, so a mark ahead of the clock is caught before subtracting, which
    // would wrap round. Whole minutes count: a mark of 1000 and a clock of 1150 give 150 / 60 = 2.
    return since == 0 || since > now ? 0 : static_cast<int32_t>((now - since) / 60);
}

AchievementStand AchievementStand::of(const AchievementData& data) {
    AchievementStand stand;
    const TeamInfo* const mine = Session::getTeamInfo();
    const auto read = [&](const auto& rows) {
        stand.isBegun = rows.infos.contains(data.id);
        stand.step = rows.getStep(data.id);
        stand.progress = rows.getProgress(data.id);
    };
    // Without team info the stand keeps step 0 and progress 0.
    if (mine) data.type == AchievementType::Achievement ? read(mine->achievement) : read(mine->dailymission);
    if (data.isUpdateReq()) stand.progress += minutesPlayed();
    stand.isCompleted = stand.step >= data.getStepCount();
    // Testing isCompleted first keeps getReqNum from being asked for a step past the last: with 3
    // steps, step 3 stops here.
    stand.isCompletable = !stand.isCompleted && stand.progress >= data.getReqNum(stand.step);
    return stand;
}

bool AchievementStand::hasPlayedEnough() {
    const auto* const table = Data::AchievementTable();
    const AchievementData* const mission =
        table ? table->GetDailyMissionByType(AchievementTaskType::PlayTimeTotal) : nullptr;
    return mission && of(*mission).isCompletable;
}

} // namespace game
