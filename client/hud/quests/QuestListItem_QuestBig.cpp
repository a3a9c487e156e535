/*
 * Draws one quest as a card with its title, tasks, rewards and the buttons to accept or drop it.
 * Set stores the quest and redraws at once; DoInvalidate compares it with the quests in the shared
 * player state, so a card is as fresh as its last draw. The task lines are kept from one quest to
 * the next and reused. The card changes no quest itself: a click goes to onAccept or onDrop, which
 * the owner has to fill in.
 */
#include "client/hud/quests/QuestListItem_QuestBig.h"

#include <algorithm>

#include "client/inventory/rewards/RewardWidget.h"
#include "client/texts/QuestDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/quests/QuestTable.h"
#include "data/rewards/RewardTable.h"

namespace game {

AUTHORED(QuestListItem_QuestBig_TaskDesc, Component, tmp_taskdesc, tmp_taskdesc_count)
AUTHORED(QuestListItem_QuestBig, WidgetBase, taskdesc_short, taskdesc_long, tmp_title, obj_task_long,
         obj_task_short, obj_reward_item, optional(tmp_count), pointReward, itemReward,
         optional(Obj_Completed), Btn_Accept, Btn_Drop)

// --- A task ---

void QuestListItem_QuestBig_TaskDesc::SetDesc(const QuestData& quest, int32_t taskIdx, bool completed) {
    tmp_taskdesc->setText(QuestDescTool::BuildTask(quest, taskIdx));
    const QuestTask* const task = quest.getTask(taskIdx);
    if (!task) return;
    // Kills are what gets counted here, so the counter is hidden for other kinds of task.
    const bool counts = QuestData::GetAction(task->type) == QuestActionType::HuntMonster;
    tmp_taskdesc_count->object()->setActive(counts);
    if (!counts) return;
    const auto held = mine().quest.findQuest(quest.id);
    // The held quest stands at one task: those before it are full and those after it are at zero.
    // With held->taskIdx 1, cur 3 and 10 needed for each task, tasks 0, 1 and 2 show 10/10, 3/10
    // and 0/10. A completed card shows full counts without being held.
    if (completed || (held && held->taskIdx > taskIdx)) return showCount(task->reqValue, task->reqValue);
    showCount(held && held->taskIdx == taskIdx ? held->cur : 0, task->reqValue);
}
void QuestListItem_QuestBig_TaskDesc::showCount(int32_t cur, int32_t needed) {
    tmp_taskdesc_count->setText(format("{0}/{1}", cur, needed));
}

// --- The card ---

void QuestListItem_QuestBig::onCreate() {
    GUIHelper::AddButtonHandler(
        Btn_Accept, [this] { OnAccept(); }, "daily_accept");
    GUIHelper::AddButtonHandler(Btn_Drop, [this] { OnDrop(); });
}
void QuestListItem_QuestBig::OnAccept() {
    if (onAccept && questData_) onAccept(*questData_);
}
void QuestListItem_QuestBig::OnDrop() {
    if (onDrop && questData_) onDrop(*questData_);
}

void QuestListItem_QuestBig::Set(const QuestData* quest, bool completed) {
    questData_ = quest;
    completed_ = completed;
    InvalidateNow();
}
void QuestListItem_QuestBig::SetCount(int32_t value) {
    GUIHelper::setFormat(tmp_count, value);
}

void QuestListItem_QuestBig::DoInvalidate() {
    if (!questData_) return;
    const bool isHeld = mine().quest.findQuest(questData_->id) != nullptr;
    tmp_title->setText(QuestDescTool::BuildTitle(*questData_));
    ViewListControlByReward(questData_->reward);
    SetTaskDesc(*questData_);
    EngineHelper::setActive(Obj_Completed, completed_);
    // At most one of the two buttons is visible, and a completed quest has neither.
    Btn_Drop->object()->setActive(isHeld && !completed_);
    Btn_Accept->object()->setActive(!isHeld && !completed_);
    using Option = RewardWidget::GridOption;
    for (Layout* const each : {pointReward.get(), itemReward.get()}) RewardWidget::ClearGrid(each);
    RewardWidget::SetGrid(questData_->reward, pointReward, nullptr, nullptr, Option::PointOnly, false);
    RewardWidget::SetGrid(questData_->reward, itemReward, nullptr, nullptr, Option::ItemOnly, false);
}

void QuestListItem_QuestBig::ViewListControlByReward(const List<std::string>& rewardIds) {
    // One reward with items is enough to choose the short layout. An id without a row in the table
    // counts as giving none.
    const bool givesItems = std::ranges::any_of(rewardIds.get(), [](const std::string& id) {
        const RewardData* const row = Data::RewardTable()->Get(id);
        return row && !row->items.empty();
    });
    obj_task_long->setActive(!givesItems);
    obj_task_short->setActive(givesItems);
    obj_reward_item->setActive(givesItems);
}

// The last task is to take the reward.
void QuestListItem_QuestBig::SetTaskDesc(const QuestData& quest) {
    // The lists only grow, so lines of an earlier quest must be hidden first. After a quest with
    // four tasks (three lines), one with two tasks would otherwise keep two stale lines.
    for (auto* const lines : {&taskdesc_short_list_, &taskdesc_long_list_}) {
        for (const auto& line : *lines) line->object()->setActive(false);
    }
    for (int32_t i = 0; i + 1 < static_cast<int32_t>(quest.tasks.size()); ++i) {
        SetTaskList(taskdesc_short_list_, *taskdesc_short, quest, i);
        SetTaskList(taskdesc_long_list_, *taskdesc_long, quest, i);
    }
}
void QuestListItem_QuestBig::SetTaskList(std::vector<Ref<TaskDesc>>& lines, TaskDesc& first,
                                         const QuestData& quest, int32_t idx) {
    const auto place = static_cast<std::size_t>(idx);
    if (place >= lines.size()) {
        SceneObject* const line =
            idx == 0 ? first.object() : Templates::copy(*first.object(), first.object()->parent());
        lines.emplace_back(line->get<TaskDesc>());
    }
    lines[place]->SetDesc(quest, idx, completed_);
    lines[place]->object()->setActive(true);
}

} // namespace game
