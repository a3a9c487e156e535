/*
 * Fills the two halves of the storage window, the bag and the warehouse, from the player's team.
 * Each half filters its things by the selected tab and hands them to list, which sorts the items
 * and puts the materials behind them. A tap goes up to the StorageWindow together with the side it
 * came from. The warehouse half leads the tabs: a change there is passed to the bag half by the
 * tab's object name.
 */
#include "client/inventory/storage/StorageWidget.h"

#include <algorithm>

#include "client/inventory/bag/InventoryWidget.h"
#include "client/inventory/storage/ExpentionWindow.h"
#include "client/inventory/storage/StorageWindow.h"
#include "client/news/badges/LocalSavedNotifier.h"
#include "client/ui/windows/Window.h"
#include "messages/inventory/Warehouse.h"
#include "state/bag/ItemOrder.h"

namespace game {

AUTHORED(StoragePanel, BagWidget)
AUTHORED(StorageInventoryWidget, StoragePanel, Btn_ExpandInventory, fmtExpandInven)
AUTHORED(StorageWidget, StoragePanel, Btn_ExpandWarehouse, tmp_inventoryCount)

// --- Both ---

void StoragePanel::init() {
    BagWidget::init();
    // The window calls init each time it is shown, so a tab chosen earlier doesn't last.
    tabs_.setSelected(Tab_All);
}

void StoragePanel::list(std::vector<std::shared_ptr<ItemSchema>> items,
                        const std::vector<std::shared_ptr<MaterialSchema>>& materials) {
    // The items are taken by value, so sorting leaves the caller's list alone. The materials keep
    // the order they came in.
    sortByRating(items, mine().level(), false);
    rows_.assign(items.begin(), items.end());
    rows_.insert(rows_.end(), materials.begin(), materials.end());
}

void StoragePanel::fill(ItemIconWidget& icon, const Row& row, bool force) {
    BagWidget::fill(icon, row, force);
    icon.SetEquipedMark(false);
    icon.SetDisableHoldEvent();
}

void StoragePanel::onTapped(const Row& row) {
    // Only single items are marked as read; for a stack the cast gives null.
    if (const auto item = std::dynamic_pointer_cast<ItemSchema>(row))
        LocalSavedNotifier::items.Read(toText(item->Id));
    auto* const window = getParent<StorageWindow>();
    // Comparing this with the window's warehouse half tells the side, which becomes isStored in
    // the details.
    if (window && row) window->showDetail(row, this == window->storageWidget);
}

// --- The bag ---

void StorageInventoryWidget::onCreate() {
    StoragePanel::onCreate();
    onClick(Btn_ExpandInventory, InventoryWidget::OnExpandInventory);
}

void StorageInventoryWidget::refreshInfos(const TeamInfo& team) {
    fmtExpandInven->setParams({team.getTotalInventoryCount(), team.team.CurrentInventorySize()});
    const auto isListed = [this](const auto& each) { return isIn(tabs_.selected(), each.data()); };
    list(team.inventory.FindAllItems(isListed, false), team.inventory.FindAllMaterials(isListed));
}

void StorageInventoryWidget::ChangeTab(std::string_view tabName) {
    // A name that no tab has falls back to Tab_All, so the bag never keeps a tab that doesn't fit
    // the warehouse's.
    TabMenu* named = Tab_All;
    for (TabMenu* const tab : tabs_.tabs) {
        if (tab && tab->object()->name == tabName) named = tab;
    }
    tabs_.setSelected(named);
    OnTabChanged(*named);
}

// --- The warehouse ---

bool StorageWidget::IsWarehouseLoaded() {
    const TeamInfo* const team = Session::getTeamInfo();
    return team && team->warehouse.IsLoaded();
}

void StorageWidget::OnExpandWarehouse() {
    ExpentionWindow::Offer(ExpentionWindow::warehouse);
}

void StorageWidget::onCreate() {
    StoragePanel::onCreate();
    onClick(Btn_ExpandWarehouse, OnExpandWarehouse);
}

// Counts entries, not pieces: three items and two stacks of 100 give 5.
int32_t StorageWidget::CalcCount(const TabMenu* tab, const TeamInfo& team) const {
    const auto counted = [&](const auto& rows) {
        return std::ranges::count_if(rows, [&](const auto& each) { return isIn(tab, each->data()); });
    };
    return static_cast<int32_t>(counted(team.warehouse.items) + counted(team.warehouse.materials));
}

// Shows the warehouse. After a lost connection the server is asked for it again.
void StorageWidget::refreshInfos(const TeamInfo& team) {
    // Asked on each refresh for as long as the warehouse isn't loaded. The rest still runs, and
    // shows what the warehouse holds at that moment.
    if (!IsWarehouseLoaded()) ask(this, NetMsg::LoadWarehouse());
    const int32_t size = team.team.CurrentWarehouseSize();
    // At most 30: a size of 20 gives 20, a size of 50 gives 30.
    itemEmptyCount = std::min(size, 30);
    tmp_inventoryCount->setParams({team.getTotalWarehouseCount(), size});
    const auto isListed = [this](const auto& each) { return isIn(tabs_.selected(), each.data()); };
    list(team.warehouse.FindAllItems(isListed), team.warehouse.FindAllMaterials(isListed));
}

void StorageWidget::OnTabChanged(TabMenu& tab) {
    auto* const window = getParent<StorageWindow>();
    // The bag follows before the warehouse's own tab change is handled. StorageInventoryWidget
    // doesn't override OnTabChanged, so nothing is passed back here.
    if (window) window->inventoryWidget->ChangeTab(tab.object()->name);
    StoragePanel::OnTabChanged(tab);
}

} // namespace game
