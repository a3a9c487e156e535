#pragma once

#include <vector>

#include "client/hud/shortcuts/PotionRates.h"
#include "client/hud/shortcuts/ShortcutItemBtn.h"
#include "client/ui/lists/SmartGrid.h"
#include "client/ui/windows/WidgetWindow.h"
#include "engine/ui/Button.h"

namespace game {

class SmartGrid_Magnetic;

// A page of quick slots.
class ShortcutItemBtnGroup : public Component {
public:
    std::vector<Ref<ShortcutItemBtn>> apBtnsList;
    int32_t pageNum = -1; // from 0

    ShortcutSlotIdx Set(int32_t page); // the slot after its last one
    COMPONENT
};

// The quick slots beside the hero's skills, in three pages that the player flicks through, and when he drinks
// his potions by himself.
class ShortcutItemWidget : public WidgetWindow, public SmartGrid::IDataProvider {
public:
    Ref<SceneObject> controlPanel;
    Ref<SmartGrid> grid;
    Ref<Button> ctrlBtn;
    Ref<Button> Btn_Arrange; // opens ShortcutManageWindow
    Ref<OptionSlider> hpPortionRate, mpPortionRate;
    Ref<Label> pageNumUI; // from 1

    void Init();                                  // for each hero
    ShortcutItemBtn* buttonAt(int32_t idx) const; // on the page that shows, from 0; may be none
    void UseShortcutItem(int32_t idx);            // does what a tap on that one does
    void hideControlPanel();

    int32_t count() const override { return 3; }
    void Set(int32_t idx, SceneObject& obj, bool force) override;

    void DoInvalidate() override;
    void onCreate() override;
    void onEnable() override;
    void onDisable() override;
    void onFrame() override;
    COMPONENT

private:
    void onClickCtrlOpen();
    void showPage(int32_t page);
    ShortcutItemBtnGroup* activeShortcutGroup() const;

    PotionRates potionRates_;
    Ref<SmartGrid_Magnetic> tempTargetMagetic_;
    int32_t pageNum_ = 0;
};

} // namespace game
