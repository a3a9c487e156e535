/*
 * Describes the places where characters gather and maps the job of each to the achievement tasks
 * that gathering there counts for.
 */
#include "data/craft/ResourceTable.h"

#include "data/csv/CSVCells.h"
#include "data/quests/AchievementTaskType.h"
#include "sync/ISynchronizer.h"

namespace game {

AchievementTaskType ResourceData::getAchievementTask() const {
    if (job == JobType::Mining) return AchievementTaskType::MineAny;
    // Every job other than Mining and Fishing, None included, counts as harvesting.
    return job == JobType::Fishing ? AchievementTaskType::FishGetAny : AchievementTaskType::HarvestAny;
}

// Branches on the job just as getAchievementTask does, so a job that gets its own task has to be
// added to both.
AchievementTaskType ResourceData::getAchievementTaskWithLevel() const {
    if (job == JobType::Mining) return AchievementTaskType::Mine;
    return job == JobType::Fishing ? AchievementTaskType::FishGetGrade : AchievementTaskType::Harvest;
}

bool ResourceData::cells(CSVCells& c) {
    c(id);
    c(model);
    c(activeEff);
    c(icon);
    c(regenDelayMin);
    c(regenDelayMax);
    c(reward);
    // The defaults here and for level and exp repeat the initial values of the fields, so an empty
    // cell gives the same as a fresh object.
    c(harvestTime, 3);
    c(type);
    c(job);
    c(level, 1);
    c(exp, 1);
    return !id.empty();
}

void ResourceData::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.sync("model", model);
    s.sync("activeEff", activeEff);
    s.sync("icon", icon);
    s.sync("regenDelayMin", regenDelayMin);
    s.sync("regenDelayMax", regenDelayMax);
    s.sync("reward", reward);
    s.sync("harvestTime", harvestTime);
    s.syncenum("type", type);
    s.syncenum("job", job);
    s.sync("level", level);
    s.sync("exp", exp);
}

} // namespace game
