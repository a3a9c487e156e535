#pragma once

#include <functional>
#include <vector>

#include "client/ui/windows/Parts.h"
#include "client/ui/windows/WidgetBase.h"
#include "core/containers/Maybe.h"

namespace game {

class QuestData;

// A task on a card, and how much of it is done.
class QuestListItem_QuestBig_TaskDesc : public Component {
public:
    Ref<Label> tmp_taskdesc, tmp_taskdesc_count;

    void SetDesc(const QuestData& quest, int32_t taskIdx, bool completed);
    COMPONENT

private:
    void showCount(int32_t cur, int32_t needed);
};

// A quest as a card, with all of its tasks and rewards.
class QuestListItem_QuestBig : public WidgetBase {
public:
    using TaskDesc = QuestListItem_QuestBig_TaskDesc;

    // The tasks have less room beside things that are given.
    Ref<TaskDesc> taskdesc_short, taskdesc_long; // the first task; others get a copy
    Ref<SceneObject> obj_task_long, obj_task_short, obj_reward_item;
    Ref<Label> tmp_title;
    Ref<Label> tmp_count; // how many scrolls; may be absent
    Ref<Layout> pointReward, itemReward;
    Ref<SceneObject> Obj_Completed; // may be absent
    Ref<Button> Btn_Accept, Btn_Drop;
    std::function<void(const QuestData&)> onAccept, onDrop;

    void Set(const QuestData* quest, bool completed);
    void SetCount(int32_t value);

    void OnAccept();
    void OnDrop();
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    void ViewListControlByReward(const List<std::string>& rewardIds);
    void SetTaskDesc(const QuestData& quest);
    void SetTaskList(std::vector<Ref<TaskDesc>>& lines, TaskDesc& first, const QuestData& quest, int32_t idx);

    std::vector<Ref<TaskDesc>> taskdesc_short_list_, taskdesc_long_list_;
    const QuestData* questData_ = nullptr;
    bool completed_ = false;
};

} // namespace game
