/*
 * Builds the titles, categories and messages of quests and their tasks. Titles and messages share
 * the "questnames" table and differ by key: the quest id alone, the id with a task index, or these
 * two with an event behind them. Quest titles and BuildTask put a party mark in front when a task
 * calls for a party action, while BuildTaskTitle leaves it out. Messages may be absent, so callers
 * have to expect a Text without content.
 */
#include "client/texts/QuestDescTool.h"

#include <algorithm>

#include "client/ui/windows/Window.h"
#include "data/quests/QuestData.h"
#include "data/quests/QuestTable.h"
#include "state/quests/QuestInfo.h"

namespace game {

static bool isForParty(const QuestTask& task) {
    // The value-initialised action, number 0, stands for a task without a party action.
    return QuestData::GetPartyAction(task.type) != QuestActionType{};
}
static std::string forParty(bool isForParty, const std::string& text) {
    return isForParty ? textOf("quests", "partytask") + text : text;
}
static std::string keyOf(int32_t questId, int32_t taskIdx) {
    // Quest 12 with task 3 becomes "12-3". Titles and messages both build on this form, so a
    // change here has to go with the keys of the table.
    return format("{0}-{1}", questId, taskIdx);
}

// --- Quests ---

std::string QuestDescTool::BuildChapter(int32_t chapter) {
    return textOf("chapternames", chapter);
}
std::string QuestDescTool::BuildTitle(const QuestData& data) {
    // One such task is enough, and the mark is added once however many there are.
    const bool hasPartyTask = std::ranges::any_of(data.tasks, isForParty);
    return forParty(hasPartyTask, textOf("questnames", data.id));
}
std::string QuestDescTool::BuildTitle(int32_t questId) {
    const auto* const table = Data::GetTable<QuestTable>();
    const QuestData* const row = table ? table->Get(questId) : nullptr;
    // Without a row the tasks are unknown, so the title comes from the id alone and carries no
    // party mark.
    return row ? BuildTitle(*row) : textOf("questnames", questId);
}

std::string QuestDescTool::BuildCategory(const QuestData& data) {
    return BuildCategory(data.category);
}
std::string QuestDescTool::BuildCategory(QuestCategory category) {
    return textOf("questcategories", category);
}
// Channels are written as parts of 255 because Color counts from 0 to 1. Categories without a case
// of their own are white.
Color QuestDescTool::getColor(QuestCategory category) {
    switch (category) {
        case QuestCategory::Main:
            return {254 / 255.0f, 176 / 255.0f, 39 / 255.0f};
        case QuestCategory::Daily:
            return {51 / 255.0f, 204 / 255.0f, 1};
        case QuestCategory::Weekly:
            return {39 / 255.0f, 197 / 255.0f, 57 / 255.0f};
        case QuestCategory::Scroll:
            return {39 / 255.0f, 176 / 255.0f, 254 / 255.0f};
        default:
            return {1, 1, 1};
    }
}

// --- Their tasks ---

std::string QuestDescTool::BuildTask(const QuestData& data, int32_t taskindex) {
    const QuestTask* const task = data.getTask(taskindex);
    // An index without a task gives null, which counts as not for a party; the title is still
    // looked up by the index.
    return forParty(task && isForParty(*task), BuildTaskTitle(data, taskindex));
}
std::string QuestDescTool::BuildTaskTitle(const QuestInfo& questInfo) {
    const QuestTask* const task = questInfo.task();
    // A reward task shares one text across quests, and this is checked before its own key. A
    // missing task falls through to the lookup by key.
    if (task && task->type == QuestTaskType::Reward) return textOf("quests", "rewardtask");
    return textOf("questnames", keyOf(questInfo.questId, questInfo.taskIdx));
}
std::string QuestDescTool::BuildTaskTitle(const QuestData& quest, int32_t task) {
    return textOf("questnames", keyOf(quest.id, task));
}

static Text message(int32_t questId, int32_t taskIdx, std::string_view event) {
    // Success of task 3 in quest 12 is looked up as "12-3.success". The last argument makes a
    // missing entry absent, so a task without a message of its own can be told apart.
    return LocalStringMgr::getString("questnames", format("{0}.{1}", keyOf(questId, taskIdx), event), true);
}
Text QuestDescTool::BuildTaskSuccessMsg(const QuestInfo& newInfo) {
    return message(newInfo.questId, newInfo.taskIdx, "success");
}
Text QuestDescTool::BuildTaskFailMsg(int32_t questId, int32_t taskIdx) {
    return message(questId, taskIdx, "fail");
}
Text QuestDescTool::BuildTaskFailMsg(const QuestInfo& newInfo) {
    return BuildTaskFailMsg(newInfo.questId, newInfo.taskIdx);
}
Text QuestDescTool::BuildTaskOperateMsg(int32_t questId, int32_t taskIdx) {
    return message(questId, taskIdx, "operate");
}
Text QuestDescTool::BuildTaskOperateMsg(const QuestInfo& newInfo) {
    return BuildTaskOperateMsg(newInfo.questId, newInfo.taskIdx);
}

} // namespace game
