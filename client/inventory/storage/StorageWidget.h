#pragma once

#include <string_view>

#include "client/assets/text/LabelLocalFormat.h"
#include "client/inventory/bag/BagWidget.h"

namespace game {

// One half of StorageWindow: the best things first, and a tap shows one in detail. Costumes are not listed.
class StoragePanel : public BagWidget {
public:
    void init() override; // begins with all things
    COMPONENT

protected:
    void list(std::vector<std::shared_ptr<ItemSchema>> items,
              const std::vector<std::shared_ptr<MaterialSchema>>& materials);
    void fill(ItemIconWidget& icon, const Row& row, bool force) override;
    void onTapped(const Row& row) override;
};

// The character's bag.
class StorageInventoryWidget : public StoragePanel {
public:
    Ref<Button> Btn_ExpandInventory;
    Ref<LabelLocalFormat> fmtExpandInven; // "12 / 50": what is in it, how much there is room for

    void ChangeTab(std::string_view tabName); // of its object

    void onCreate() override;
    COMPONENT

protected:
    void refreshInfos(const TeamInfo& team) override;
};

// The player's warehouse, which the server tells when it is first shown. Its tab is also that of the bag.
class StorageWidget : public StoragePanel {
public:
    Ref<Button> Btn_ExpandWarehouse;
    Ref<LabelLocalFormat> tmp_inventoryCount;

    static bool IsWarehouseLoaded();
    // Offers more room, also after some was bought.
    static void OnExpandWarehouse();

    void onCreate() override;
    COMPONENT

protected:
    int32_t CalcCount(const TabMenu* tab, const TeamInfo& team) const override;
    void refreshInfos(const TeamInfo& team) override;
    void OnTabChanged(TabMenu& tab) override;
};

} // namespace game
