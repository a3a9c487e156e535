/*
 * Shows the rows of the selected tab in a grid and the number of entries on each tab. DoInvalidate
 * drives it: it counts, lets the derived class find the rows in refreshInfos, then refreshes the
 * grid. The grid takes its size from count and its cells from Set, which picks the row for a place
 * and leaves the drawing to fill by way of a queue.
 */
#include "client/inventory/bag/BagWidget.h"

#include <algorithm>

#include "client/inventory/details/ItemDetailWindow.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/Window.h"
#include "data/items/ItemData.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"

namespace game {

AUTHORED(BagWidget, WidgetBase, Tab_All, Tab_Equip, Tab_Consumable, Tab_Etc, tmp_tabCountAll,
         tmp_tabCountEquip, tmp_tabCountConsumable, tmp_tabCountEtc, Tab_SortDesc, optional(Btn_gold),
         optional(tmp_gold), optional(uiInvalidationQueue), rows<ItemIconWidget>(grid), itemEmptyCount)

void BagWidget::onCreate() {
    tabs_.init({Tab_All, Tab_Equip, Tab_Consumable, Tab_Etc});
    tabs_.setSelected(Tab_All);
    tabs_.OnTabChanged = [this](TabMenu& tab) { OnTabChanged(tab); };
    // This one is not in the tab group, so it has to switch itself.
    Tab_SortDesc->callback = [this](TabMenu& tab) {
        TabMenu::Toggle(tab);
        Invalidate();
    };
    leads(Btn_gold, {"StoreWindow"}, OnGoldBtn);
}

void BagWidget::init() {
    grid->SetEmptyChecker(this);
    grid->SetData(this, false);
    setGridPosFirst();
}

// --- What is in the list ---

bool BagWidget::isIn(const TabMenu* tab, const ItemData* data) const {
    if (!data) return false;
    if (tab == Tab_Equip) return data->isEquip();
    if (tab == Tab_Consumable) return data->isConsumption();
    if (tab == Tab_Etc) return data->isMaterial();
    // Tab_All ends up here and takes everything but costumes.
    return !data->isCostume();
}

int32_t BagWidget::CalcCount(const TabMenu* tab, const TeamInfo& team) const {
    const Inventory& bag = team.inventory;
    const auto isCounted = [&](const auto& each) { return isIn(tab, each->data()); };
    const auto counted = [&](const auto& list) { return std::ranges::count_if(list, isCounted); };
    // Craft materials are counted for Tab_Etc alone. With 3 items, 2 stackables and 10 craft
    // materials, Tab_All shows at most 5.
    return static_cast<int32_t>(tab == Tab_Etc ? counted(bag.craftMaterials)
                                               : counted(bag.items) + counted(bag.stackables));
}

void BagWidget::DoInvalidate() {
    const TeamInfo* const team = Session::getTeamInfo();
    if (!team) return;
    const std::pair<const TabMenu*, Label*> tabs[] = {{Tab_All, tmp_tabCountAll},
                                                      {Tab_Equip, tmp_tabCountEquip},
                                                      {Tab_Consumable, tmp_tabCountConsumable},
                                                      {Tab_Etc, tmp_tabCountEtc}};
    for (const auto& [tab, label] : tabs) GUIHelper::setInt(label, CalcCount(tab, *team), true);
    GUIHelper::setLong(tmp_gold, team->team.gold, true);
    // Must come before the grid is refreshed, because count and Set read the rows found here.
    refreshInfos(*team);
    grid->Refresh(true);
    // Clears the request as it is read, so later refreshes leave the player where he has scrolled
    // to.
    if (std::exchange(gridPosReset_, false)) grid->setPos(0);
}

void BagWidget::OnTabChanged(TabMenu&) {
    setGridPosFirst();
    DoInvalidate();
}

// --- Its places ---

int32_t BagWidget::count() const {
    const auto all = static_cast<int32_t>(rows_.size());
    constexpr int32_t line = 5;
    // Fills up the last line of five: with a minimum of 20, 7 rows give 20 places and 23 give 25.
    // The minimum itself is not rounded.
    return all < itemEmptyCount ? itemEmptyCount : (all + line - 1) / line * line;
}

void BagWidget::Set(int32_t idx, SceneObject& obj, bool force) {
    auto* const icon = obj.get<ItemIconWidget>();
    if (!icon) return;
    obj.setActive(true);
    const auto all = static_cast<int32_t>(rows_.size());
    // Mirrors only the rows behind the pinned ones. With 10 rows and 2 pinned, place 2 shows row 9
    // and place 9 shows row 2, while places 0 and 1 and the empty ones stay.
    if (Tab_SortDesc->selected() && idx >= fixedItemCount_ && idx < all)
        idx = all + fixedItemCount_ - idx - 1;
    const Row row = idx < all ? rows_[idx] : nullptr;
    // The same row is not drawn again, so a change within it, such as a new number, needs force.
    if (!force && row && row == icon->GetBelong()) return;
    icon->ClearData(); // a tap must not find what was there before
    // The row is captured by value, which keeps it alive until the queue gets to it.
    UIInvalidationQueue::Enqueue(uiInvalidationQueue, *icon, [=, this] { fill(*icon, row, force); });
}

int32_t BagWidget::leftOf(const MaterialSchema& material) const {
    return material.num;
}
BagWidget::Row BagWidget::selectedRow() const {
    return ItemDetailWindow::selectedBelong();
}

void BagWidget::fill(ItemIconWidget& icon, const Row& row, bool force) {
    // A null row fails both casts and is drawn as an empty place.
    if (const auto item = std::dynamic_pointer_cast<ItemSchema>(row)) {
        icon.SetInventory(item, force);
    } else if (const auto material = std::dynamic_pointer_cast<MaterialSchema>(row)) {
        icon.Set(material, leftOf(*material), true);
        const ItemData* const data = material->data();
        const bool isBox = data && data->kindType == ItemKindType::Box;
        if (isBox) icon.SetApplyResult(data->canAbleLevel(mine().level()));
    } else {
        icon.Clear(ItemIconWidget::State::Empty2);
    }
    // Without the first test, empty places would look selected whenever nothing is, as null equals
    // null.
    icon.SetSelected(row && row == selectedRow());
    icon.callback = [this](ItemIconWidget& tapped) { onTapped(tapped.GetBelong()); };
}

void BagWidget::SetSelected(const Row& row) {
    // Goes through the grid's cells only; a row that is drawn later gets its mark in fill.
    for (SceneObject* const cell : grid->Objs()) {
        auto* const icon = cell->get<ItemIconWidget>();
        if (icon) icon->SetSelected(row && icon->GetBelong() == row);
    }
}

void BagWidget::OnGoldBtn() {
    if (ContentLocks::get().isLock(ContentLockType::Store, true)) return;
    ButtonHandler::DoGoToShop(StoreMenuCategory::Gold, nullptr);
}

} // namespace game
