#pragma once

#include <memory>
#include <vector>

#include "client/assets/text/LabelLocalFormat.h"
#include "client/inventory/bag/BagWidget.h"
#include "client/inventory/rewards/OpenAllItemBox.h"
#include "client/inventory/selling/SellWidget.h"
#include "client/ui/windows/Parts.h"
#include "data/items/ItemSlotType.h"

namespace game {

class ItemFilterTab;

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
class InventoryWidget : public BagWidget {
public:
    Ref<InventoryFilter> filter; // may be absent
    Ref<Button> Btn_Sell, Btn_MultiStrengthen, Btn_ExpandInventory;
    Ref<LabelLocalFormat> fmtExpandInven; // "12 / 50": what is in it, how much there is room for
    Ref<Label> fmtExpandCraftInven;       // the same for what is only there to craft with
    Ref<SellWidget> sellWidget;
    Ref<ItemFilterTab> filterTab; // what the cart is filled with at once; may be absent
    Ref<OpenAllItemBox> openAllItemBoxWidget;

    bool isSelling() const { return sellWidget->isActive(); }
    bool isOpenAllBox() const { return openAllItemBoxWidget->isActive(); }

    // --- As the player does ---
    void selectSlot(ItemSlotType slotType);
    void OnItemClicked(const std::shared_ptr<ItemSchema>& item);
    void OnMaterialClicked(const std::shared_ptr<MaterialSchema>& material);
    void OnSell();                   // begins to sell, or ends it
    void AutoContainer();            // all that the filter takes, into the cart
    void openBoxes(int32_t boxType); // begins to choose boxes, with that kind
    void OnMultiStrengthen();
    // Offers more room, also after some was bought.
    static void OnExpandInventory();

    void onCreate() override;
    COMPONENT

protected:
    bool isIn(const TabMenu* tab, const ItemData* data) const override;
    void refreshInfos(const TeamInfo& team) override;
    void OnTabChanged(TabMenu& tab) override;
    int32_t leftOf(const MaterialSchema& material) const override; // to sell
    Row selectedRow() const override;
    void onTapped(const Row& row) override;

private:
    bool isListed(const ItemData* data) const;
    void showRoom(const TeamInfo& team);
    void sell(const std::shared_ptr<MaterialSchema>& material);
    void onSplitConfirm(const std::shared_ptr<MaterialSchema>& material, int32_t selected);

    ItemSlotType slotType_ = ItemSlotType::None; // of the equipment that is listed
};

} // namespace game
