/*
 * Judges progress by looking up the achievement's row on each call. Without the table or the row,
 * an achievement counts as neither completable nor completed.
 */
#include "records/quests/AchievementSchemaBase.h"

#include "data/framework/Data.h"
#include "data/quests/AchievementTable.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

const AchievementData* findAchievement(int32_t id) {
    const AchievementTable* const achievements = Data::GetTable<AchievementTable>();
    return achievements ? achievements->Get(id) : nullptr;
}

} // namespace

bool AchievementSchemaBase::isCompletable() const {
    const AchievementData* const achievement = findAchievement(achievementId());
    // The step is checked first, so getReqNum is not asked for a step past the last. With 3 steps,
    // step 2 is the last to finish and step 3 means completed.
    return achievement && step < achievement->getStepCount() && progress >= achievement->getReqNum(step);
}

bool AchievementSchemaBase::isCompleted() const {
    const AchievementData* const achievement = findAchievement(achievementId());
    return achievement && step == achievement->getStepCount();
}

void AchievementSchemaBase::doSync(ISynchronizer& s) {
    s.sync("progress", progress);
    s.sync("step", step);
}

} // namespace game
