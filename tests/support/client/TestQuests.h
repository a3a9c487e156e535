#pragma once

#include <memory>
#include <vector>

#include "client/app/modules/ModuleManager.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/news/events/SpecialInfoManager.h"
#include "data/quests/QuestData.h"
#include "engine/objects/Scenes.h"
#include "state/quests/QuestInfo.h"
#include "tests/support/PlayedField.h"
#include "tests/support/client/Told.h"

namespace game {

// A quest that is in no table, at its first task. Its row must outlive it.
inline std::shared_ptr<QuestInfo> questOf(QuestData& row, int32_t id, QuestCategory category,
                                          std::vector<QuestTaskType> tasks) {
    row.id = id;
    row.category = category;
    row.chapter = 1;
    row.tasks.resize(tasks.size());
    for (std::size_t i = 0; i < tasks.size(); ++i) {
        row.tasks[i].type = tasks[i];
        row.tasks[i].reqValue = 1;
    }
    return std::make_shared<QuestInfo>(row);
}

// The text of the toast that the player reads, empty for none.

// The events open a chapter of special quests.
inline void openSpecialQuests(int32_t chapter, const std::string& title, uint64_t eventId = 1) {
    auto* const starter = SceneObject::create("starter")->add<Component>();
    starter->start(ModuleManager::AddModule<SpecialInfoManager>());
    SpecialInfoManager::Instance->specialInfoList_Quest = {{chapter, title, eventId}};
}

} // namespace game
