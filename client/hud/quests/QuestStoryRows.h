#pragma once

#include <functional>

#include "client/ui/windows/Parts.h"
#include "client/ui/windows/WidgetBase.h"

namespace game {

class QuestChapterData;
class QuestData;

// How far the player is in a chapter of the story.
class QuestListItem_Chapter : public WidgetBase {
public:
    Ref<SceneObject> icon_clear, icon_noclear;
    Ref<Label> tmp_num, tmp_title;
    Ref<Slider> progress;
    Ref<Button> Btn_Detail, Btn_DetailReceived; // the second one once he is through
    std::function<void()> onChapterToggle, onDetail;

    void Set(const QuestChapterData* chapter);

    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    const QuestChapterData* chapter_ = nullptr;
};

// A task of a quest of the story.
class QuestTaskListItem : public WidgetBase {
public:
    Ref<TabMenu> completed;
    Ref<Label> task, progress;

    void Set(const QuestData* quest, int32_t taskIdx);

    void DoInvalidate() override;
    COMPONENT

private:
    const QuestData* questData_ = nullptr;
    int32_t taskIdx_ = 0;
};

} // namespace game
