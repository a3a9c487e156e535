#pragma once

#include <memory>
#include <vector>

#include "client/ui/tabs/TabMenuGroupWidget.h"
#include "client/ui/windows/Parts.h"
#include "client/upgrade/ItemTotalWorkType.h"
#include "client/upgrade/pickers/ItemSelectGrid.h"
#include "client/upgrade/pickers/MaterialSelectGrid.h"
#include "data/items/ItemKindType.h"
#include "engine/ui/Canvas.h"

namespace game {

// A page of ItemTotalWorkWindow. The player chooses things that he does not wear, and the stone for them; one
// request changes them all. Who derives says which things there are and what the button does:
//
//     class PolishWindow : public ItemBatchWindow {
//     public:
//         PolishWindow() : ItemBatchWindow(ItemTotalWorkType::Polish) {}
//         bool FilterItem(const ItemSchema& item) const override { return item.tier < 3; }
//         ...
//     };
class ItemBatchWindow : public WidgetWindow,
                        public MaterialSelectGrid::Handler,
                        public ItemSelectGrid::Handler<ItemSchema> {
public:
    using Items = std::vector<std::shared_ptr<ItemSchema>>;

    const ItemTotalWorkType work;

    int32_t MaxSelectCount = 50;
    std::vector<Ref<Canvas>> canvas_array; // drawn over the HUD
    Ref<ItemSelectGrid> itemSelectGrid;
    Ref<MaterialSelectGrid> stoneGrid;
    Ref<SmartGrid> selectedItems;    // ItemBatchListItem
    Ref<Label> reqStoneCount, price; // may be absent
    Ref<Button> Btn_Confirm, Btn_Clear, Btn_AutoSelect;

    // --- What a page decides ---
    // Whether the item is in the list, where only those that are below the target can be chosen.
    virtual bool FilterItem(const ItemSchema& item) const = 0;
    virtual bool isBelowTarget(const ItemSchema& item) const = 0;
    virtual void SendRequest(const Items& items) = 0;

    // --- What the player does ---
    void OnConfirm(); // nothing while the operators have closed it
    void OnClear();
    void OnAutoSelect(); // the weakest ones
    void RemoveSelected(uint64_t id);
    void onChanged() override;

    void RefreshItems(Items& items) override;
    ButtonHandler::Checkers GetCheckers(const ItemSchema& item) override;
    bool CheckToAdd(const ItemSchema& item) override;

    // The window's param is the row of a stone that is chosen then, or none. Without one the last stone is
    // chosen again, and no item.
    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

protected:
    explicit ItemBatchWindow(ItemTotalWorkType work) : work(work) {}

    virtual std::vector<ItemType> stones() const = 0; // in their order
    virtual void offerTargets() {}                    // whenever it opens
    virtual void sort(Items& items) const;            // the weakest ones first
    // What it takes to do it with these, and the button.
    virtual void offerButton(const Items& chosen) = 0;

    // The stones of a kind, by their levels, from the lowest that is wanted.
    static std::vector<ItemType> stonesOf(ItemKindType kind, int32_t lowest = 0);
    ItemType stone() const { return stoneGrid->GetSelected(); } // None for none
    int32_t stoneCount() const;                                 // of these he has so many

    // Offers the work on a page that takes one stone for each item, and nothing else. `sells` leads who has
    // chosen no stone to the store.
    void offerForStones(const Items& chosen, bool sells);
    static List<uint64_t> idsOf(const Items& items);
    void showTry(bool on); // on all that is chosen

    // Shows in place of what is chosen, for a moment, what a reply has changed.
    void celebrate(Items all, const Items& changed);

private:
    void releaseOthers();
    void showSelected();
    void endCelebration();

    ItemType lastStone_ = ItemType::None;
    Items celebrated_;
    Running celebration_;
};

} // namespace game
