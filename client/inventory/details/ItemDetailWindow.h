#pragma once

#include <any>
#include <functional>
#include <memory>
#include <vector>

#include "client/inventory/details/ItemDescWindow.h"
#include "client/inventory/sources/AcquirableListWidget.h"
#include "client/inventory/sources/CraftableGrid.h"
#include "client/ui/windows/DelayedUILoader.h"
#include "client/upgrade/identify/ItemIdentifyConfirmWindow.h"
#include "client/upgrade/options/OptionStonePanels.h"
#include "data/items/ItemFlag.h"

namespace game {

// An item or a stack in detail, with all that can be done with it. Whoever shows things has one of his own,
// as a part of his window:
//
//     details->onClosed = [this] { Invalidate(); };
//     details->ShowRow(item); // the row itself, no copy
//
// It stays open until the thing has left the bag in which it lies. In a list the row that is open is marked:
// `icon.SetSelected(item == ItemDetailWindow::selectedBelong())`.
class ItemDetailWindow : public WidgetWindow {
public:
    using Row = std::shared_ptr<IBelongItem>;

    // --- What it tells ---
    Ref<ItemIconWidget> icon;
    Ref<ItemGradeWidget> grade;
    Ref<Label> tmp_name, tmp_type, tmp_level, tmp_equiplevel, tmp_desc;
    Ref<Label> efficiency;       // of a lottery item that is above the character's level
    Ref<Label> tmp_expiredAlert; // how long it is still there
    Ref<ItemAbilityWidget> ability;
    Ref<ItemOptionGrid> option;
    Ref<GetAbilityWidget> getAbilityWidget; // what an option stone gives
    Ref<ItemDurabilityWidget> durability;
    Ref<ItemAvailableClassesWidget> availableClasses;
    Ref<AcquirableListWidget> acquirable; // where it is found; may be absent, as the next one
    Ref<CraftableGrid> craftableGrid;     // what a material serves for
    Ref<ItemDescWindow> equipedInfo;      // what the character wears in its place; may be absent
    Ref<SceneObject> damaged, noSell, noTrade, noImprint, noStrengthen, noInherit, belong, unidentified;
    Ref<SceneObject> no_use_visible, changedAppearance; // worn for its look alone; never shown
    std::vector<Ref<SceneObject>> CoverAbilityOptions;  // lie over what such a costume does not give
    bool showGrade = true;

    // --- What can be done with it ---
    Ref<SceneObject> BtnsAll, BtnsEquip, BtnsCom; // all controls, those of items, those of stacks
    Ref<Button> Btn_Equip, Btn_UnEquip, Btn_Sell, Btn_Strengthen, Btn_Restore, Btn_Option, Btn_Inherit,
        Btn_IdentifyNormal, Btn_IdentifyHigh, Btn_ShowIdentifyProbs;
    Ref<Label> IdentifyCostCountNormal, IdentifyCostCountHigh;
    Ref<Button> Btn_Use, Btn_Sell2, Btn_ShowOptionStoneRates, Btn_ShowChances, Btn_CreateRune;
    Ref<Button> Btn_MoveToInventory, Btn_Close;
    Ref<TabMenu> Tab_Lock, Tab_HideCostume, Tab_Fix; // may be absent
    Ref<SceneObject> identifyEff;                    // plays while an item is identified; may be absent
    float identifyEffDuration = 2.5f;                // seconds

    // --- What its owner sets before he shows it ---
    std::vector<std::any> extraParams; // first the slot where it is put on, an int32_t, if not in its own
    std::function<void(Row row)> onSellCallback, onTransferCallback; // may close the window

    // Its param is a Row.
    void ShowRow(const Row& row) {
        param = row;
        Show(true);
    }
    Row GetSelected() const { return getParam<Row>(); } // also while it is hidden
    const Row& showingBelong() const { return row_; }
    static Row selectedBelong(); // of the window that is open, or null
    bool IsTooltip() const;      // then it only tells

    // --- As the player does with its controls ---
    void OnEquip();
    void OnUnequip();
    void OnSell();
    void OnUse();
    void OnLock(TabMenu& tab);
    void OnHideCostume(TabMenu& tab);
    void OnFix(TabMenu& tab);
    void OnStrengthen();
    void OnOption();
    void OnInherit();
    void OnRestore();
    void OnIdentify(bool highclass);
    void OnIdentifyShowProbs();
    void OnOptionStoneRateShowProbs();
    void OnCreateRune();
    void OnMoveToInventory();
    void onClickCraftable(ItemType itemType);

    // With the windows that it has opened for the thing.
    bool Close() override { return DoClose(true); }
    bool DoClose(bool closeStrengthen);
    bool CloseSub() { return WidgetWindow::Close(); } // alone

    bool closeOthers() const override { return false; }
    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    void onEnable() override;
    void onDisable() override;
    COMPONENT

protected:
    // Which controls there are, and what a click on them needs.
    virtual void InvalidateItemBtns(const ItemSchema& item);
    virtual void InvalidateMaterialBtns(const MaterialSchema& material);
    virtual void offerTutorials(); // what they point at here

    std::shared_ptr<ItemSchema> item_; // at most one of the two is there
    std::shared_ptr<MaterialSchema> material_;
    const ItemData* data_ = nullptr; // of either

private:
    enum class Bag { None, Own, Waiting, Stored };
    Bag bagOf(const Row& row) const; // None for what nobody has
    void closeWhenGone();

    void InvalidateItemDesc(const ItemSchema& item);
    void InvalidateMaterialDesc();
    std::string describeMaterial() const;
    void showMarks(const std::function<bool(ItemFlag flag)>& has);
    void InvalidateExpiredAlert(uint32_t periodEndTime);
    void compareWithWorn(const ItemSchema& item);

    void offerIdentification(Button* button, Label* cost, bool highclass, bool shown);
    void offerFix(bool shown);
    bool CheckSellBtnInteractable() const;

    void DoUseSlotItem(int32_t count);
    Routine CoOnIdentify(bool highclass);

    inline static Ref<ItemDetailWindow> showingInstance;
    Row row_;
    Bag bag_ = Bag::None; // in which the row was when it was shown
    Running identifying_;
    DelayedUILoader<ItemIdentifyConfirmWindow> identifyConfirm_{[this] { return object(); },
                                                                "Ui/Windows/ItemIdentifyConfirmWindow"};
    DelayedUILoader<ItemOptionStoneRateWindow> optionStoneRate_{[this] { return object(); },
                                                                "Ui/Windows/ItemOptionStoneRateWindow"};
};

} // namespace game
