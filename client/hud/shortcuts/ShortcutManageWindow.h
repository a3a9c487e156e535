#pragma once

#include <memory>
#include <vector>

#include "client/hud/shortcuts/PotionRates.h"
#include "client/ui/windows/Parts.h"
#include "data/skills/ShortcutSlotIdx.h"

namespace game {

class MaterialSchema;
class ShortcutManageWindow;

// What is in a quick slot; a tap chooses it.
class ShortcutManageSlot : public Component {
public:
    Ref<Image> icon, smallicon;
    Ref<SceneObject> selectObj, autoObj;
    Ref<Button> btnSelect;

    void initSlot(ShortcutManageWindow& parent, ShortcutSlotIdx slotNum);
    void refreshSlotInfo();

    void onCreate() override;
    COMPONENT

private:
    void onClick_Select();

    Ref<ShortcutManageWindow> parentWindow_;
    ShortcutSlotIdx slot_ = ShortcutSlotIdx::None;
};

// The player arranges his quick slots: he chooses one, then what is to be in it. Whoever opens it calls
// initShortcutManage.
class ShortcutManageWindow : public WidgetWindow, public SmartGrid::IDataProvider {
public:
    Ref<SmartGrid> grid; // what there is to put into slots
    Ref<Button> btnRemoveSlot, btnAutouse, btnAutouseStop;
    Ref<OptionSlider> hpPortionRate, mpPortionRate;
    Ref<Button> bgClose;
    std::vector<Ref<ShortcutManageSlot>> shortcutManageSlots; // from the first slot on

    void initShortcutManage();
    void setGridPosFirst() { gridPosReset_ = true; } // the next time it is drawn
    ShortcutSlotIdx getCurSelectSlotNum() const { return curSelectSlotNum_; }
    void setCurSelectSlotNum(ShortcutSlotIdx slot) { curSelectSlotNum_ = slot; }
    void onClick_SlotSelect(ShortcutSlotIdx slot);
    void refreshSlots();

    int32_t count() const override { return static_cast<int32_t>(shortcutAbleUnits_.size()); }
    void Set(int32_t idx, SceneObject& obj, bool force) override;

    void DoInvalidate() override;
    void onCreate() override;
    void onEnable() override;
    void onDisable() override { potionRates_.send(); }
    bool shouldBeOnCloseBtnList() const override { return true; }
    COMPONENT

private:
    void refreshInfos();
    void onClick_RemoveSlot();
    void switchAutouse(bool on);

    std::vector<std::shared_ptr<MaterialSchema>> shortcutAbleUnits_;
    ShortcutSlotIdx curSelectSlotNum_ = ShortcutSlotIdx::QuickSlot0;
    PotionRates potionRates_;
    bool gridPosReset_ = false;
};

} // namespace game
