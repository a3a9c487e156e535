/*
 * Builds the rows of the bag for the selected tab and decides what a tap on a row does. The bag is
 * in one of three modes: selling, opening boxes, or plain viewing, where a tap opens details in
 * the CharacterWindow around it. The first two are told by whether their panels are active, and
 * starting one closes the other. Panels hold what was already picked, so refreshInfos consults
 * them when it filters, and taps in those modes end in a refresh that takes picked things out of
 * the list or lowers their number.
 */
#include "client/inventory/bag/InventoryWidget.h"

#include <algorithm>

#include "client/assets/text/WithComma.h"
#include "client/inventory/bag/CharacterWindow.h"
#include "client/inventory/bag/InventorySort.h"
#include "client/inventory/details/ItemDetailWindow.h"
#include "client/inventory/filter/ItemFilterTab.h"
#include "client/inventory/picking/ItemSplitWidget.h"
#include "client/inventory/storage/ExpentionWindow.h"
#include "client/news/badges/LocalSavedNotifier.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/Window.h"
#include "client/upgrade/ItemTotalWorkType.h"
#include "data/items/ItemData.h"
#include "data/parameters/GameParameters.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"

namespace game {

AUTHORED(InventoryCategoryTab, TabMenu, slotType)
AUTHORED(InventoryFilter, WidgetBase, tabs)
AUTHORED(InventoryWidget, BagWidget, optional(filter), Btn_Sell, Btn_MultiStrengthen, Btn_ExpandInventory,
         fmtExpandInven, fmtExpandCraftInven, sellWidget, optional(filterTab), openAllItemBoxWidget)

void InventoryWidget::onCreate() {
    BagWidget::onCreate();
    onClick(Btn_Sell, [this] { OnSell(); });
    leads(Btn_MultiStrengthen, {"ItemTotalWorkWindow"}, [this] { OnMultiStrengthen(); });
    onClick(Btn_ExpandInventory, OnExpandInventory);
    if (filterTab) filterTab->containAction = [this] { AutoContainer(); };
}

void InventoryFilter::onCreate() {
    for (InventoryCategoryTab* const tab : tabs) {
        if (!tab) continue;
        // The slot is copied into the callback, while the bag is looked up at the time of the tap.
        // The tab is not marked here: selectSlot refreshes the bag, and refreshInfos then calls
        // onFilterChanged to mark it.
        tab->callback = [this, slot = tab->slotType](TabMenu&) {
            if (auto* const bag = getParent<InventoryWidget>()) bag->selectSlot(slot);
        };
    }
}
void InventoryFilter::onFilterChanged(ItemSlotType slotType) {
    for (InventoryCategoryTab* const tab : tabs) {
        if (tab) tab->setSelected(tab->slotType == slotType);
    }
}

// --- What is in the list ---

// Materials for crafting have a tab of their own, and are not listed under "all".
bool InventoryWidget::isIn(const TabMenu* tab, const ItemData* data) const {
    // The base class is asked first, and data is read only once it has agreed.
    return BagWidget::isIn(tab, data) && (tab != Tab_All || !data->isMaterial());
}

bool InventoryWidget::isListed(const ItemData* data) const {
    const TabMenu* const tab = tabs_.selected();
    // The chosen slot counts only under the equipment tab. It is kept while other tabs are shown
    // and applies again on return.
    const bool anySlot = tab != Tab_Equip || slotType_ == ItemSlotType::None;
    return isIn(tab, data) && (anySlot || data->slot == slotType_);
}

void InventoryWidget::showRoom(const TeamInfo& team) {
    fmtExpandInven->setParams({team.getTotalInventoryCount(), team.team.CurrentInventorySize()});
    GUIHelper::setText(fmtExpandCraftInven,
                       WithComma::Rate(team.getTotalCraftInventoryCount(),
                                       Data::LoadedTable<GameParameters>().MaxCraftInventory, true));
}

void InventoryWidget::refreshInfos(const TeamInfo& team) {
    showRoom(team);
    // The filter may be absent, so it is touched only when setActive reports it as shown.
    if (EngineHelper::setActive(filter, tabs_.selected() == Tab_Equip)) filter->onFilterChanged(slotType_);
    const bool sells = isSelling(), opens = isOpenAllBox();
    if (sells) sellWidget->DoInvalidate();
    if (opens) openAllItemBoxWidget->DoInvalidate();
    auto items = team.inventory.FindAllItems(
        [&](const ItemSchema& item) {
            return isListed(item.data()) && (!sells || sellWidget->filterItem(item));
        },
        false);
    auto materials = team.inventory.FindAllMaterials([&](const MaterialSchema& material) {
        // A box type already picked for opening leaves the list, as its panel shows it from then
        // on.
        if (!isListed(material.data()) || (opens && openAllItemBoxWidget->FindBox(material))) return false;
        // A stack stays listed while part of it can still be sold, and goes once filterMaterial
        // leaves nothing of it.
        return !sells || sellWidget->filterMaterial(material, material.num) > 0;
    });
    // Sorted before the split below, so the order holds within the pinned rows as well as within
    // the others.
    InventorySort::SortEquips(items);
    InventorySort::SortMaterials(materials);
    rows_.clear();
    const auto add = [this](const auto& list, bool pinned) {
        for (const auto& each : list) {
            if (each->isFixed() == pinned) rows_.push_back(each);
        }
    };
    add(items, true);
    add(materials, true);
    // Has to be taken between the two passes, when just the pinned rows are in. With 2 pinned
    // items and 1 pinned material it is 3, and the unpinned rows start at index 3.
    fixedItemCount_ = static_cast<int32_t>(rows_.size());
    add(items, false);
    add(materials, false);
}

void InventoryWidget::OnTabChanged(TabMenu& tab) {
    // The character window may not have been opened yet, as this bag can exist without it.
    if (&tab == Tab_Equip && CharacterWindow::instance())
        CharacterWindow::instance()->linkInventoryCtrl(true);
    BagWidget::OnTabChanged(tab);
}

void InventoryWidget::selectSlot(ItemSlotType slotType) {
    slotType_ = slotType;
    // The old scroll position belongs to another selection and could lie beyond the end of a
    // shorter list.
    setGridPosFirst();
    Invalidate();
}

int32_t InventoryWidget::leftOf(const MaterialSchema& material) const {
    // In a sale this is what remains of the stack beside the cart, the same number that sell
    // offers.
    return isSelling() ? sellWidget->filterMaterial(material, material.num) : material.num;
}
InventoryWidget::Row InventoryWidget::selectedRow() const {
    // While boxes are being opened taps do not open details, so the mark comes from the last
    // tapped row instead.
    return isOpenAllBox() ? openAllItemBoxWidget->ClickBelongItemSave : ItemDetailWindow::selectedBelong();
}

// --- Taps ---

void InventoryWidget::onTapped(const Row& row) {
    // Stored before the handlers run, because they may redraw at once and selectedRow reads it for
    // the mark.
    openAllItemBoxWidget->ClickBelongItemSave = row;
    // A row is either an item or a material, so at most one of the two casts succeeds.
    if (const auto item = std::dynamic_pointer_cast<ItemSchema>(row)) OnItemClicked(item);
    if (const auto material = std::dynamic_pointer_cast<MaterialSchema>(row)) OnMaterialClicked(material);
}

void InventoryWidget::OnItemClicked(const std::shared_ptr<ItemSchema>& item) {
    LocalSavedNotifier::items.Read(toText(item->Id));
    if (isSelling()) {
        // A locked item cannot go into the cart, and the tap passes without a message, though the
        // item already counts as seen.
        if (item->GetFlag(ItemFlag::Locked, false)) return;
        sellWidget->addItem(item);
        DoInvalidate();
    } else if (isOpenAllBox()) {
        DoInvalidate(); // it is marked, no more
    } else if (auto* const window = getParent<CharacterWindow>()) {
        window->showItemDetail(item);
    }
}

void InventoryWidget::OnMaterialClicked(const std::shared_ptr<MaterialSchema>& material) {
    if (isSelling()) {
        sell(material);
    } else if (isOpenAllBox()) {
        const ItemData* const data = material->data();
        // Boxes are picked by type, not by stack. Other materials are merely marked.
        if (data && data->kindType == ItemKindType::Box) openAllItemBoxWidget->Add(material->type());
        DoInvalidate();
    } else if (auto* const window = getParent<CharacterWindow>()) {
        window->showMaterialDetail(material);
    }
}

void InventoryWidget::openBoxes(int32_t boxType) {
    // The sale has to end first: taps check isSelling() before isOpenAllBox(), so with both panels
    // active a tapped box would go into the cart.
    if (isSelling()) sellWidget->Close();
    if (auto* const window = getParent<CharacterWindow>()) window->info->Close(); // they take its place
    openAllItemBoxWidget->Show();
    openAllItemBoxWidget->Add(boxType);
    DoInvalidate();
}

// --- Selling ---

void InventoryWidget::sell(const std::shared_ptr<MaterialSchema>& material) {
    const ItemData* const data = material->data();
    if (!data || data->GetFlag(ItemFlag::NoSell))
        return Toast::ShowMsg(Toast::Key("invalid_itemflag_nosell"));
    // The question about the number may be answered after this widget is gone, so the callback
    // holds a Ref and tests it. The material is held by the shared pointer.
    const auto add = [self = Ref(this), material](int32_t number) {
        if (self) self->onSplitConfirm(material, number);
    };
    const int32_t left = sellWidget->filterMaterial(*material, material->num);
    // The player is asked for a number from 1 to what is left, so with 10 in the stack and 4 in
    // the cart he can choose up to 6. A last single piece goes in without asking.
    left > 1 ? ItemSplitWidget::Ask(material, 1, left, add) : add(left);
}
void InventoryWidget::onSplitConfirm(const std::shared_ptr<MaterialSchema>& material, int32_t selected) {
    // The sale may have been ended while the question was open; the answer is then dropped.
    if (!isSelling()) return;
    sellWidget->addMaterial(material, selected);
    DoInvalidate();
}

void InventoryWidget::OnSell() {
    if (isSelling()) return void(sellWidget->Close());
    auto* const window = getParent<CharacterWindow>();
    if (window) {
        // Details and the info panel give way to the cart. Outside a CharacterWindow there is
        // nothing to close, and the sale still starts.
        window->CloseDetailWindow();
        window->info->Close();
    }
    sellWidget->Show(true);
    sellWidget->sellTo = "inventory";
    sellWidget->onSell = [this] { Invalidate(); };
    // The counterpart of what openBoxes does with the cart, so the two modes do not overlap.
    if (isOpenAllBox()) openAllItemBoxWidget->Close();
    Invalidate();
}

void InventoryWidget::AutoContainer() {
    const Inventory& bag = mine().inventory;
    // Takes from the whole bag, whatever tab is shown. Needs filterTab, whose own action leads
    // here. Stackables and crafting materials are stored apart but go into the cart as one list.
    auto materials = filterTab->GetItemList(bag.stackables);
    std::ranges::copy(filterTab->GetItemList(bag.craftMaterials), std::back_inserter(materials));
    sellWidget->addAll(filterTab->GetItemList(bag.items), materials);
    DoInvalidate();
}

// --- The ways out of it ---

void InventoryWidget::OnMultiStrengthen() {
    const auto work = ItemTotalWorkType::MultiStrengthen;
    // The same kind of work serves for the lock and as the argument for the window, so both speak
    // of the same thing.
    leadTo({"ItemTotalWorkWindow", lockOf(work)}, {}, work);
}

void InventoryWidget::OnExpandInventory() {
    ExpentionWindow::Offer(ExpentionWindow::bag);
}

} // namespace game
