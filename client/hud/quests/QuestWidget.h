#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "client/ui/windows/Parts.h"
#include "client/ui/windows/WidgetBase.h"
#include "data/quests/QuestTaskType.h"

namespace game {

class ContentsButton;
class QuestInfo;
class QuestTask;

// A picture for tasks of certain kinds.
class QuestWidgetTaskType : public Component {
public:
    std::vector<QuestTaskType> CurTypes;

    bool judgeTaskType(QuestTaskType targetType); // shows it for one of them, else hides it
    void showOff() { object()->setActive(false); }
    COMPONENT
};

// A quest beside the hero: its present task, and how far he is.
class QuestWidget : public WidgetBase {
public:
    // --- Set by its template ---
    Color color_main{0.8f, 0.4f, 0, 0.69803923f};
    Color color_daily{0, 0.4f, 0.6f, 0.69803923f};
    Color color_special{0, 0.4f, 0.2f, 0.69803923f};
    Color color_etc{0.2f, 0.2f, 0.2f, 0.69803923f};
    Ref<Image> bg;
    Ref<SceneObject> descObj;
    Ref<ContentsButton> contentsBtn; // whether its chapter is open
    Ref<Label> tmp_title, tmp_task, tmp_progress;
    Ref<SceneObject> itemObj; // with the task's own picture
    Ref<Image> icon;
    Ref<SceneObject> activated; // shown while it is active
    std::vector<Ref<QuestWidgetTaskType>> taskMarks;
    Ref<Button> Btn_DailyInfo;

    std::function<void(const std::shared_ptr<QuestInfo>&)> callback; // what a tap does
    std::shared_ptr<QuestInfo> questInfo;                            // none for none

    static bool isActive(const QuestInfo& quest); // the hero works on that task by himself

    void Set(std::shared_ptr<QuestInfo> quest);
    void OnClick();
    void OnDailyInfo(); // offers to drop it

    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    void showPicture(const QuestTask& task);
    void showMark(QuestTaskType type);
};

} // namespace game
