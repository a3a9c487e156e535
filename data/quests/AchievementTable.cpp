/*
 * Reads achievements and daily missions with their steps, a list of varying length. After loading,
 * the rows are split by type into two Kinds, which hold them in table order and also index them by
 * task type for the searches.
 */
#include "data/quests/AchievementTable.h"

#include "core/containers/ContainerExtention.h"
#include "sync/ISynchronizer.h"

namespace game {

int32_t AchievementData::getReqNum(int32_t step) const {
    return ContainerExtention::GetClamp(stepDatas, step).requireNum;
}

std::string AchievementData::getStepReward(int32_t step) const {
    return ContainerExtention::GetClamp(stepDatas, step).rewardId;
}

void AchievementData::sync(ISynchronizer& s) {
    s.sync("Id", id);
    s.sync("_icon", icon);
    s.syncenum("_type", type);
    s.syncenum("_category", category);
    s.syncenum("_taskType", taskType);
    s.sync("_taskReq", taskReq);
    // Writing repeats the same two names for the steps and closes with an empty text, since
    // reading takes an empty reward as the end.
    if (!s.reading()) {
        for (AchievementStepData& step : stepDatas) {
            s.sync("reward", step.rewardId);
            s.sync("reqnum", step.requireNum);
        }
        std::string none;
        s.sync("endmark", none);
        return;
    }
    stepDatas.clear();
    while (true) { // the first step that lacks something ends the list
        AchievementStepData step;
        s.sync("reward", step.rewardId);
        if (step.rewardId.empty()) return;
        s.sync("reqnum", step.requireNum);
        // The incomplete step is dropped along with what follows: requirements of 10, 0 and 5
        // leave one step.
        if (step.requireNum == 0) return;
        stepDatas.push_back(std::move(step));
    }
}

void AchievementTable::OnPostLoadData(bool loadFromTable) {
    // Both start from nothing, because they hold pointers to the rows of an earlier load.
    achievements = {};
    dailyMissions = {};
    for (const AchievementData* row : GetAll()) {
        (row->type == AchievementType::Achievement ? achievements : dailyMissions).addNewData(*row);
    }
    DataTable::OnPostLoadData(loadFromTable);
}

void AchievementTable::Kind::addNewData(const AchievementData& row) {
    rows.push_back(&row);
    // The first row of a task type goes to the constructor of its unit; addData is for later ones,
    // so that no row is entered twice.
    const auto [unit, isNew] = byTaskTypes.try_emplace(row.taskType, row);
    if (!isNew) unit->second.addData(row);
}

} // namespace game
