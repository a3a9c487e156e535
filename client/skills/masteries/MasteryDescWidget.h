#pragma once

#include "client/ui/windows/Parts.h"

namespace game {

class MasteryData;

// What a mastery gives at a level, and the button for the next one. The one that only tells of the next level
// leaves buttons and prices out.
class MasteryDescWidget : public WidgetWindow {
public:
    Ref<Label> tmp_name;
    Ref<Image> icon;
    Ref<Label> tmp_desc;
    Ref<Label> tmp_level; // with a LabelLocalFormat
    Ref<Label> tmp_point, tmp_priceCoin;
    Ref<Button> Btn_LevelUp, Btn_LevelUpNext; // the second shows the next level
    Ref<SmartGrid> abilityGrid;

    // Level 0 tells what it will give at first. Closes itself for a level that the mastery does not have.
    void Set(const MasteryData& mastery, int32_t level);
    void OnLevelUp();

    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    void showPrice();
    void OnShowNextLevel();

    const MasteryData* data_ = nullptr;
    int32_t masteryLevel_ = 0;
};

} // namespace game
