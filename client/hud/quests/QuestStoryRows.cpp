/*
 * Draws two kinds of story row: a chapter with its share of finished quests, and a task with its
 * count. Both are worked out from the player's main quest at each draw, so they need a redraw when
 * it moves on. A lower id means an earlier quest, so ids have to rise along the story.
 */
#include "client/hud/quests/QuestStoryRows.h"

#include <algorithm>
#include <tuple>

#include "client/texts/QuestDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/quests/QuestChapterTable.h"
#include "data/quests/QuestTable.h"

namespace game {

AUTHORED(QuestListItem_Chapter, WidgetBase, icon_clear, icon_noclear, tmp_num, tmp_title, progress,
         Btn_Detail, Btn_DetailReceived)
AUTHORED(QuestTaskListItem, WidgetBase, completed, task, progress)

// --- A chapter ---

void QuestListItem_Chapter::onCreate() {
    // The callbacks are tested at the click, so the owner may set them after creation.
    const auto toggle = [this] {
        if (onChapterToggle) onChapterToggle();
    };
    const auto explain = [this] {
        if (onDetail) onDetail();
    };
    GUIHelper::AddButtonHandler(object(), toggle);
    GUIHelper::AddButtonHandler(Btn_Detail, explain);
    GUIHelper::AddButtonHandler(Btn_DetailReceived, explain);
}
void QuestListItem_Chapter::Set(const QuestChapterData* chapter) {
    chapter_ = chapter;
    InvalidateNow();
}

void QuestListItem_Chapter::DoInvalidate() {
    if (!chapter_) return;
    GUIHelper::setFormat(tmp_num, chapter_->id);
    tmp_title->setText(QuestDescTool::BuildChapter(chapter_->id));
    const auto quests = Data::QuestTable()->getQuestsByChapter(chapter_->id, QuestCategory::Main);
    const int32_t present = mine().quest.mainQuestId();
    // With quests 11 to 15 and 13 as the present one, 11 and 12 are done and the bar stands at
    // 0.4.
    const auto done =
        std::ranges::count_if(quests, [=](const QuestData* quest) { return quest->id < present; });
    // Relies on the last quest in the list having the highest id. The test for an empty list must
    // come first, as back() needs an element.
    const bool isCleared = !quests.empty() && quests.back()->id < present;
    for (SceneObject* const each : {icon_noclear.get(), Btn_Detail->object()}) each->setActive(!isCleared);
    for (SceneObject* const each : {icon_clear.get(), Btn_DetailReceived->object()})
        each->setActive(isCleared);
    progress->setValue(quests.empty() ? 0 : static_cast<float>(done) / static_cast<float>(quests.size()));
}

// --- A task ---

void QuestTaskListItem::Set(const QuestData* quest, int32_t taskIdx) {
    questData_ = quest;
    taskIdx_ = taskIdx;
    Invalidate();
}

void QuestTaskListItem::DoInvalidate() {
    const QuestTask* const row = questData_ ? questData_->getTask(taskIdx_) : nullptr;
    if (!row) return;
    const auto held = mine().quest.mainQuest();
    const QuestInfo present = held ? *held : QuestInfo();
    // Compares the quest first and the task second. At quest 12, task 2, both task 5 of quest 11
    // and task 1 of quest 12 are done, but task 2 of quest 12 is not.
    const bool isDone = std::tuple(questData_->id, taskIdx_) < std::tuple(present.questId, present.taskIdx);
    completed->setSelected(isDone);
    task->setText(QuestDescTool::BuildTaskTitle(*questData_, taskIdx_));
    progress->object()->setActive(row->needProgress());
    progress->setText(format("{0}/{1}", isDone ? row->reqValue : present.cur, row->reqValue));
}

} // namespace game
