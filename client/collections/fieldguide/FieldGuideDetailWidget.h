#pragma once

#include "client/ui/drag/TestClick.h"
#include "client/ui/lists/SmartGrid.h"
#include "client/ui/windows/WidgetBase.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"

namespace game {

class FieldGuideData;
class FieldGuideReward;

// Something that an entry gives. A long press tells what it is.
class FieldGuideRewardWidget : public Component {
public:
    Ref<Image> icon;
    Ref<Label> tmp_count;

    void Set(const FieldGuideReward& reward);
    // Tells what a reward is, beside its place. Points need no words.
    static void explain(const FieldGuideReward& reward, SceneObject& place);
    void onCreate() override;
    COMPONENT

private:
    std::shared_ptr<const FieldGuideReward> reward_;
};

// An entry of the field guide: its targets, what it gives, and the button that takes that.
class FieldGuideDetailWidget : public WidgetBase {
public:
    Ref<Label> tmp_title;
    Ref<SmartGrid> thumbnailGrid, rewardList;
    Ref<Button> btnSubmitCompleted;
    Ref<SceneObject> dummyImg; // what only testers press; may be absent

    void Set(const FieldGuideData* entry); // none changes nothing
    void OnSubmitCompleted();

    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    void cheat();

    const FieldGuideData* data_ = nullptr;
    TestClick click_{3, 1};
};

} // namespace game
