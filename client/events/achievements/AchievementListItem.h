#pragma once

#include "client/ui/drag/TestClick.h"
#include "client/ui/windows/Parts.h"

namespace game {

class AchievementData;

// An achievement or a daily mission in its list.
class AchievementListItem : public Component {
public:
    Ref<Image> icon;
    Ref<Label> tmp_title;
    Ref<Slider> progress;
    Ref<SceneObject> selected;
    Ref<Layout> rewards;                          // of its next step
    Ref<SceneObject> bgCompleted;                 // its reward waits
    Ref<Button> Btn_Receive;                      // one of these three: take it,
    Ref<SceneObject> Btn_Img, Btn_RewardComplete; // there is still something to do, all is done

    void Set(const AchievementData& data, bool isSelected);
    COMPONENT
};

// An achievement in full: what has to be done, and all that it brings.
class AchievementRewardWidget : public WidgetBase {
public:
    Ref<Label> tmp_category, tmp_title, tmp_name;
    Ref<Layout> items;
    Ref<Button> Btn_Recv;

    void Set(const AchievementData* data); // hidden for none

    void onCreate() override;
    COMPONENT

private:
    const AchievementData* data_ = nullptr;
    TestClick cheatClick_{3, 1};
};

} // namespace game
