#pragma once

#include <memory>

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/inventory/picking/ItemSelectWidget.h"
#include "client/ui/messages/PriceLabel.h"
#include "client/upgrade/pickers/MaterialSelectGrid.h"

namespace game {

// A line of the next one: a strengthen level that may come out.
class ItemInheritProbElem : public Component {
public:
    Ref<Label> tmp_level, tmp_prob;
    COMPONENT
};

// Hands the strengthen level of an item on to a better one. The player chooses both, and the ticket that it
// takes.
class ItemInheritWindow : public WidgetWindow, public MaterialSelectGrid::Handler {
public:
    Ref<ItemSelectWidget> srcSelect, targetSelect;
    Ref<MaterialSelectGrid> selectBoostGrid; // the tickets
    Ref<ItemIconWidget> srcItem, targetItem; // what is chosen; a tap releases it
    Ref<Label> srcItemName, targetItemName, boostItemName;
    Ref<Label> probabilityTitle; // names the ticket
    Ref<SmartGrid> probDescGrid;
    Ref<PriceLabel> priceWidget;
    Ref<Button> btnConfirm;

    Ref<SceneObject> ItemInheritEff; // plays before it is asked for
    float InheritEffDuration = 3.1f; // seconds

    // --- What has come out, over the window ---
    Ref<SceneObject> resultRoot;
    Ref<Label> resultWord; // whether anything was inherited
    Ref<ItemIconWidget> resultIcon;
    Ref<Label> resultName;
    Ref<Button> Btn_CloseResult;

    ItemType GetBoostType() const { return selectBoostGrid->GetSelected(); } // None for none
    void OnSelectSrcItem(const std::shared_ptr<ItemSchema>& item);
    void OnSelectTargetItem(const std::shared_ptr<ItemSchema>& item);
    void OnConfirm();
    void onChanged() override { Invalidate(); }

    // Its param is the item to begin with, or the row of a ticket.
    bool closeOthers() const override { return false; }
    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    void listItems();
    void showChances();
    void offerButton();
    Routine CoOnConfirm(uint64_t source, uint64_t target, ItemType ticket);
    void shortResult(const std::shared_ptr<ItemSchema>& after, int32_t before); // its level before

    std::shared_ptr<ItemSchema> source_, target_; // in the bag, or none
    Running working_;
};

} // namespace game
