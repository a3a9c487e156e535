#pragma once

#include <memory>
#include <vector>

#include "client/assets/text/LabelLocalFormat.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/inventory/rewards/OpenAllItemBox.h"
#include "client/inventory/selling/SellWidget.h"
#include "client/ui/windows/Parts.h"
#include "client/widgets/UIInvalidationQueue.h"
#include "data/items/ItemSlotType.h"

namespace game {

class Inventory;
class TeamInfo;

// One place of InventoryFilter.
class InventoryCategoryTab : public TabMenu {
public:
    ItemSlotType slotType = ItemSlotType::None; // None for all
    COMPONENT
};

// Below the tab of equipment: that for one place on the character alone.
class InventoryFilter : public WidgetBase {
public:
    std::vector<Ref<InventoryCategoryTab>> tabs;

    void onFilterChanged(ItemSlotType slotType); // marks its tab
    void onCreate() override;
    COMPONENT
};

// The player's bag: all that he does not wear, in four tabs. What he has pinned comes first. While he sells,
// or opens boxes, a tap puts a thing into that panel, and the list shows what is left over.
class InventoryWidget : public WidgetBase, public SmartGrid::IDataProvider, public SmartGrid::IEmptyChecker {
public:
    using Row = std::shared_ptr<IBelongItem>;

    Ref<TabMenu> Tab_All, Tab_Equip, Tab_Consumable, Tab_Etc;
    Ref<Label> tmp_tabCountAll, tmp_tabCountEquip, tmp_tabCountConsumable, tmp_tabCountEtc;
    Ref<InventoryFilter> filter; // may be absent
    Ref<TabMenu> Tab_SortDesc;   // turns the order round, but for what is pinned
    Ref<Button> Btn_gold;        // more of it
    Ref<Label> tmp_gold;
    Ref<Button> Btn_Sell, Btn_MultiStrengthen, Btn_ExpandInventory;
    Ref<LabelLocalFormat> fmtExpandInven; // "12 / 50": what is in it, how much there is room for
    Ref<Label> fmtExpandCraftInven;       // the same for what is only there to craft with
    Ref<SellWidget> sellWidget;
    Ref<OpenAllItemBox> openAllItemBoxWidget;
    Ref<UIInvalidationQueue> uiInvalidationQueue; // may be absent
    Ref<SmartGrid> grid;
    int32_t itemEmptyCount = 20; // places, at least

    void init(); // his window was opened
    // What is in the list with the tab that is selected, in order.
    const std::vector<Row>& rows() const { return rows_; }
    bool isSelling() const { return sellWidget->isActive(); }
    bool isOpenAllBox() const { return openAllItemBoxWidget->isActive(); }
    void setGridPosFirst() { gridPosReset_ = true; } // with the next refresh
    // Marks a row that is in sight, and no other.
    void SetSelected(const Row& row);

    // --- As the player does ---
    void selectSlot(ItemSlotType slotType);
    void OnItemClicked(const std::shared_ptr<ItemSchema>& item);
    void OnMaterialClicked(const std::shared_ptr<MaterialSchema>& material);
    void OnSell();                   // begins to sell, or ends it
    void openBoxes(int32_t boxType); // begins to choose boxes, with that kind
    void OnGoldBtn();
    void OnMultiStrengthen();
    // Offers more room, also after some was bought.
    static void OnExpandInventory();

    void DoInvalidate() override;
    int32_t count() const override;
    void Set(int32_t idx, SceneObject& obj, bool force) override;
    bool isEmpty() override { return rows_.empty(); }
    void onCreate() override;
    COMPONENT

private:
    bool isIn(const TabMenu* tab, const ItemData* data) const;
    bool isListed(const ItemData* data) const;
    int32_t CalcCount(const TabMenu* tab, const Inventory& bag) const;
    void showCounts(const TeamInfo& team);
    void refreshInfos(const TeamInfo& team);
    Row selectedRow() const;
    void fill(ItemIconWidget& icon, const Row& row, bool force);
    void fillStack(ItemIconWidget& icon, const std::shared_ptr<MaterialSchema>& material);
    void onTapped(const ItemIconWidget& icon);
    void sell(const std::shared_ptr<MaterialSchema>& material);
    void OnTabChanged(TabMenu& tab);

    TabMenuGroup tabs_;
    ItemSlotType slotType_ = ItemSlotType::None; // of the equipment that is listed
    std::vector<Row> rows_;
    int32_t fixedItemCount_ = 0; // pinned ones, at the head of the rows
    bool gridPosReset_ = false;
};

} // namespace game
