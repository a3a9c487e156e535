#pragma once

#include <functional>
#include <memory>

#include "client/hud/HudPart.h"
#include "client/inventory/bag/InventoryWidget.h"
#include "client/inventory/bag/ItemSlotWidget.h"
#include "client/inventory/bag/TempInventoryWidget.h"
#include "client/inventory/details/ItemDetailWindow.h"
#include "client/inventory/rewards/OpenAllItemBox.h"
#include "client/widgets/InfoWidget.h"

namespace game {

class ItemSetBuffDescWidget;

// The player's own character: what he wears, beside his bag. The hero stays in sight to its left, where
// details of things, the cart and the other panels open.
class CharacterWindow : public WidgetWindow {
public:
    static CharacterWindow* instance(); // none before it was first opened

    // --- The character ---
    Ref<TabMenu> toggleChrPanel; // whether chrPanel is there
    Ref<SceneObject> chrPanel;
    Ref<TabMenu> Tab_Equip; // selected: his equipment, else his costumes
    Ref<EquipPanelWidget> equip;
    Ref<CostumePanelWidget> costume;
    Ref<Button> Btn_showInfo, closeAbilityDetail;
    Ref<InfoWidget> info;
    // What sets of equipment bring him; the last one may be absent.
    Ref<Label> itemSetBuff_strengthen, itemSetBuff_grade, itemSetBuff_tier, itemSetBuff_cashaccstr;
    Ref<Button> Btn_ItemSetBuff;
    HudPart<ItemSetBuffDescWidget> itemSetBuffDesc{this, "Ui/Widgets/ItemSetBuffDescWidget"};

    // --- What he has ---
    Ref<InventoryWidget> inventory;
    Ref<TempInventoryWidget> tempInventoryWidget;
    Ref<TabMenu> Tab_tempInven;
    Ref<Label> tmp_tabTempInvenCount, tmp_tabTempInvenRemainTime;
    Ref<SceneObject> detailWindowPivot; // where details open
    Ref<SceneObject> shade;             // over the battle while something is open there

    void showItemDetail(const std::shared_ptr<ItemSchema>& item);
    void showMaterialDetail(const std::shared_ptr<MaterialSchema>& material); // a box: whether to open it
    void CloseDetailWindow();
    void linkInventoryCtrl(bool showsEquipment);
    void OnShowTempInventory(); // shows it or puts it away
    void OnShowInfoBtn();
    // Whether the character has the level for a box. If not, he reads why.
    static bool CheckBoxLevel(const ItemData& data);

    bool closeOthers() const override { return false; }
    bool shouldBeOnCloseBtnList() const override { return true; } // it is there again behind what it led to
    void Show(bool show) override;
    bool Close() override; // what is on top: a panel first
    void DoInvalidate() override;
    void onCreate() override;
    void onEnable() override;
    void onFrame() override;
    COMPONENT

private:
    ItemDetailWindow& details() { return *detailWindow_.Get(true); }
    ItemDetailWindow* openDetails(); // or none
    WidgetBase* topPanel();
    void showDetails(const ItemDetailWindow::Row& row);
    void OnSlotClicked(ItemSlotWidget& slot);
    void OnSell(const ItemDetailWindow::Row& row);
    void OnSelectBox(const std::shared_ptr<MaterialSchema>& box);
    void toggleItemSetBuff();
    bool isCharacterCovered();
    void showLayers();
    void showPanels();
    void describeHero(bool fromTop);
    void showSetBuffs(const MonsterInfo& hero);
    void showWaiting();
    void offerTutorials();
    ItemSlotWidget* FindSelectableClothSlot() const;

    DelayedUILoader<ItemDetailWindow> detailWindow_{[this] { return detailWindowPivot.get(); },
                                                    "Ui/Windows/ItemDetailWindow"};
    std::shared_ptr<ItemSchema> selectedEquip_; // what a tutorial goes on with
    inline static Ref<CharacterWindow> instance_;
};

} // namespace game
