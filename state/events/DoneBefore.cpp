/*
 * Picks the number that a task starts from: the level for the two level tasks, else the collected
 * count.
 */
#include "state/events/DoneBefore.h"

#include "data/quests/AchievementTable.h"
#include "state/TeamInfo.h"

namespace game {

int32_t doneBefore(const TeamInfo& team, AchievementTaskType task) {
    const bool countsLevel =
        task == AchievementTaskType::MonsterLevel || task == AchievementTaskType::LevelMailReward;
    return countsLevel ? team.level() : team.collection.getCollectedCount(task);
}

} // namespace game
