/*
 * Shows one quest of the player with its title, present task, count and a picture, and marks it
 * when it is the active one. Set stores the quest and requests a redraw, in which DoInvalidate
 * reads the rest from the quest, its tables and QuestManager. A click passes the quest to the
 * callback, and the daily button opens the popup for dropping it.
 */
#include "client/hud/quests/QuestWidget.h"

#include <algorithm>

#include "client/battle/control/quests/QuestManager.h"
#include "client/hud/MainUI.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "client/texts/QuestDescTool.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/buttons/ContentsButton.h"
#include "data/craft/ResourceTable.h"

namespace game {

AUTHORED(QuestWidgetTaskType, Component, CurTypes)
AUTHORED(QuestWidget, WidgetBase, color_main, color_daily, color_special, color_etc, bg, descObj, contentsBtn,
         tmp_title, tmp_task, itemObj, icon, tmp_progress, activated, taskMarks, Btn_DailyInfo)

bool QuestWidgetTaskType::judgeTaskType(QuestTaskType targetType) {
    // Switches the mark and also reports the result, so showMark can draw and search in one pass.
    const bool fits = std::ranges::find(CurTypes, targetType) != CurTypes.end();
    object()->setActive(fits);
    return fits;
}

void QuestWidget::onCreate() {
    GUIHelper::AddButtonHandler(object(), [this] { OnClick(); });
    GUIHelper::AddButtonHandler(Btn_DailyInfo, [this] { OnDailyInfo(); });
    // The action is shared and may outlive this widget, hence the check of the Ref. A widget
    // created later replaces it with its own.
    TutorialMgr::linkAction_QuestStart = [self = Ref(this)] {
        // A click would stop what the player has begun by then.
        if (self && !QuestManager::instance().activeQuest()) self->OnClick();
    };
}

bool QuestWidget::isActive(const QuestInfo& quest) {
    const auto& active = QuestManager::instance().activeQuest();
    // Compared by quest id and task, not by pointer, so a separate object for the same quest still
    // matches. Without an active quest the answer is false.
    return active && active->questId == quest.questId && active->taskIdx == quest.taskIdx;
}

void QuestWidget::Set(std::shared_ptr<QuestInfo> quest) {
    questInfo = std::move(quest);
    Invalidate();
}
void QuestWidget::OnClick() {
    if (callback) callback(questInfo);
}
void QuestWidget::OnDailyInfo() {
    if (MainUI::instance) {
        MainUI::instance->showQuestPopUp(questInfo, QuestPopUp::PopUpType::DailyQuestDrop);
    }
}

// --- What it shows ---

void QuestWidget::DoInvalidate() {
    if (!questInfo) return;
    // A negative taskIdx means that there is no task to describe, so the description is hidden and
    // the drawing ends below.
    EngineHelper::setActive(descObj, questInfo->taskIdx >= 0);
    EngineHelper::setActive(Btn_DailyInfo, questInfo->category() == QuestCategory::Daily);
    if (questInfo->taskIdx < 0) return;
    const QuestData* const data = questInfo->data();
    const QuestTask* const task = questInfo->task();
    if (!data || !task) {
        tmp_title->setText("invalid quest state");
        return tmp_progress->object()->setActive(false);
    }
    bg->color = data->category == QuestCategory::Special ? color_special
                : data->category == QuestCategory::Daily ? color_daily
                : data->category == QuestCategory::Main  ? color_main
                                                         : color_etc;
    if (contentsBtn) {
        contentsBtn->questCategory = data->category;
        contentsBtn->contentType = ContentTypeUtil::GetContentTypeByQuestChapter(data->chapter);
        // Runs last, once the button has both the category and the content type of this quest.
        contentsBtn->check();
    }
    tmp_title->setText(QuestDescTool::BuildCategory(*data) + QuestDescTool::BuildTitle(*data));
    tmp_task->setText(QuestDescTool::BuildTaskTitle(*questInfo));
    tmp_progress->object()->setActive(task->needProgress());
    if (task->needProgress()) GUIHelper::setFormat(tmp_progress, questInfo->cur, task->reqValue);
    showPicture(*task);
    EngineHelper::setActive(activated, isActive(*questInfo));
}

// Shows the task's own picture, or that of the thing to gather, or else the one for all tasks of its kind.
void QuestWidget::showPicture(const QuestTask& task) {
    // The task's own icon wins, and a resource is looked up only without one. If the resource is
    // not found, the mark for None is requested instead of the one for the task's type.
    const bool gathers = task.icon.isEmpty() && !task.resourceId.empty();
    const ResourceData* const resource =
        gathers ? Data::LoadedTable<ResourceTable>().Get(task.resourceId.get()) : nullptr;
    const bool hasOwn = !task.icon.isEmpty() || resource;
    EngineHelper::setActive(itemObj, hasOwn);
    if (!hasOwn) return showMark(gathers ? QuestTaskType::None : task.type);
    GUIHelper::setSprite(icon, resource ? resource->icon : task.icon);
    // Picture and marks exclude each other, so the marks of an earlier task are switched off.
    for (const auto& each : taskMarks) each->showOff();
}

void QuestWidget::showMark(QuestTaskType type) {
    bool isFound = false;
    // The |= calls judgeTaskType on each mark even after a match, which a short-circuiting ||
    // would not; later marks would then keep their old state.
    for (const auto& each : taskMarks) isFound |= each->judgeTaskType(type);
    // Falls back once to the mark for None. The test of the type ends the recursion if no mark
    // fits None either.
    if (!isFound && type != QuestTaskType::None) showMark(QuestTaskType::None);
}

} // namespace game
