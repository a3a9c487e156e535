/*
 * Reads a quest with its steps and answers what a step asks of the player and which levels may
 * take the quest. cells fills the quest's own values first and then the list of steps that getTask
 * serves. GetAction and GetPartyAction work on the type of a step alone and need no quest.
 */
#include "data/quests/QuestData.h"

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

const QuestTask* QuestData::getTask(int32_t taskIdx) const {
    // The pointer leads into the list of steps, so it is lost when that list changes.
    return taskIdx >= 0 && taskIdx < std::ssize(tasks) ? &tasks[taskIdx] : nullptr;
}

bool QuestData::checkLevel(int32_t level) const {
    // Both ends count. Only 0 with 0 is open to any level: 10 with 0 would admit nobody, as no
    // level is at least 10 and at most 0.
    return (levelMin == 0 && levelMax == 0) || (levelMin <= level && level <= levelMax);
}

QuestActionType QuestData::GetAction(QuestTaskType taskType) {
    switch (taskType) {
        case QuestTaskType::Reward:
            return QuestActionType::ReceiveReward;
        case QuestTaskType::StartFromNpc:
            return QuestActionType::StartQuest;
        case QuestTaskType::VisitNpc:
        case QuestTaskType::MoveToPos:
        case QuestTaskType::Operate:
        case QuestTaskType::WarpToField:
            return QuestActionType::VisitNpc;
        case QuestTaskType::HuntMonster:
        case QuestTaskType::HuntMonsterItem:
        // The hunts of a party give the plain action here; GetPartyAction has their other one.
        case QuestTaskType::HuntMonsterParty:
        case QuestTaskType::HuntMonsterItemParty:
            return QuestActionType::HuntMonster;
        case QuestTaskType::GoToDungeon:
            return QuestActionType::GoToDungeon;
        case QuestTaskType::ClearDungeon:
            return QuestActionType::ClearDungeon;
        case QuestTaskType::Dialog:
            return QuestActionType::Dialog;
        case QuestTaskType::Resource:
            return QuestActionType::Resource;
        case QuestTaskType::Follow:
            return QuestActionType::Follow;
        case QuestTaskType::ClearArea:
            return QuestActionType::ClearArea;
        case QuestTaskType::ItemIdentify:
            return QuestActionType::ItemIdentify;
        case QuestTaskType::BossDungeon:
            return QuestActionType::BossDungeon;
        case QuestTaskType::RegisterLicense:
            return QuestActionType::RegisterLicense;
        default: // the actions in between have the numbers of their steps
            // The cast needs both enums to number the steps in this range alike, 100 to 119 among
            // the actions. A name put into one has to go into the other at the same place.
            return taskType >= QuestTaskType::CharacterLevelUp && taskType <= QuestTaskType::ShowDownSingle
                       ? QuestActionType{static_cast<int32_t>(taskType)}
                       : QuestActionType::None;
    }
}

QuestActionType QuestData::GetPartyAction(QuestTaskType taskType) {
    const bool ofParty =
        taskType == QuestTaskType::HuntMonsterParty || taskType == QuestTaskType::HuntMonsterItemParty;
    return ofParty ? QuestActionType::HuntMonsterParty : QuestActionType::None;
}

bool QuestData::cells(CSVCells& c) {
    c(id);
    if (id == 0) return false;
    c(category, QuestCategory::Special);
    c(chapter);
    c(tag);
    c(reward);
    c(preQuest);
    Tuple2 levels(levelMin, levelMax); // a single number stands for both
    c(levels);
    // A cell with 20 alone sets both to 20, and checkLevel then admits level 20 only.
    levelMin = levels.x;
    levelMax = levels.y;
    c.nextLines(tasks, [&](QuestTask& task) {
        c.skip(6); // the steps stand to the right of the quest's own cells
        return task.cells(c);
    });
    return true;
}

void QuestData::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.syncenum("category", category);
    s.sync("chapter", chapter);
    s.sync("tag", tag);
    s.sync("reward", reward);
    s.sync("preQuest", preQuest);
    // The two levels are synced apart, though the table has them in one cell.
    s.sync("levelMin", levelMin);
    s.sync("levelMax", levelMax);
    s.sync("tasks", tasks);
}

} // namespace game
