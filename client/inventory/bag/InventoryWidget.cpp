#include "client/inventory/bag/InventoryWidget.h"

#include <algorithm>

#include "client/assets/text/WithComma.h"
#include "client/hud/menu/MenuWindow.h"
#include "client/inventory/bag/CharacterWindow.h"
#include "client/inventory/bag/InventorySort.h"
#include "client/inventory/details/ItemDetailWindow.h"
#include "client/inventory/details/LeadTo.h"
#include "client/inventory/picking/ItemSplitWidget.h"
#include "client/ui/windows/Window.h"
#include "client/upgrade/ItemTotalWorkType.h"
#include "core/log/Logger.h"
#include "data/items/ApplyResult.h"
#include "data/items/ItemData.h"
#include "data/parameters/GameParameters.h"
#include "data/store/StoreTable.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"

namespace game {

AUTHORED(InventoryCategoryTab, TabMenu, slotType)
AUTHORED(InventoryFilter, WidgetBase, tabs)
AUTHORED(InventoryWidget, WidgetBase, Tab_All, Tab_Equip, Tab_Consumable, Tab_Etc, tmp_tabCountAll,
         tmp_tabCountEquip, tmp_tabCountConsumable, tmp_tabCountEtc, optional(filter), Tab_SortDesc, Btn_gold,
         tmp_gold, Btn_Sell, Btn_MultiStrengthen, Btn_ExpandInventory, fmtExpandInven, fmtExpandCraftInven,
         sellWidget, openAllItemBoxWidget, optional(uiInvalidationQueue), rows<ItemIconWidget>(grid),
         itemEmptyCount)

void InventoryWidget::onCreate() {
    tabs_.init({Tab_All, Tab_Equip, Tab_Consumable, Tab_Etc});
    tabs_.setSelected(Tab_All);
    tabs_.OnTabChanged = [this](TabMenu& tab) { OnTabChanged(tab); };
    Tab_SortDesc->callback = [this](TabMenu& tab) {
        TabMenu::Toggle(tab);
        Invalidate();
    };
    onClick(Btn_Sell, [this] { OnSell(); });
    const auto lead = [](Button* button, const char* window, const std::function<void()>& action) {
        if (MenuWindow::keep(button, WindowManager::isBuilt(window))) onClick(button, action);
    };
    lead(Btn_gold, "StoreWindow", [this] { OnGoldBtn(); });
    lead(Btn_MultiStrengthen, "ItemTotalWorkWindow", [this] { OnMultiStrengthen(); });
    lead(Btn_ExpandInventory, "ExpentionInvenWindow", OnExpandInventory);
}

void InventoryFilter::onCreate() {
    for (InventoryCategoryTab* const tab : tabs) {
        if (!tab) continue;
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

void InventoryWidget::init() {
    grid->SetEmptyChecker(this);
    grid->SetData(this, false);
    setGridPosFirst();
}

// --- What is in the list ---

bool InventoryWidget::isIn(const TabMenu* tab, const ItemData* data) const {
    if (!data) return false;
    if (tab == Tab_Equip) return data->isEquip();
    if (tab == Tab_Consumable) return data->isConsumption();
    if (tab == Tab_Etc) return data->isMaterial();
    return !data->isCostume() && !data->isMaterial();
}

bool InventoryWidget::isListed(const ItemData* data) const {
    const TabMenu* const tab = tabs_.selected();
    const bool anySlot = tab != Tab_Equip || slotType_ == ItemSlotType::None;
    return isIn(tab, data) && (anySlot || data->slot == slotType_);
}

int32_t InventoryWidget::CalcCount(const TabMenu* tab, const Inventory& bag) const {
    const auto isCounted = [&](const auto& each) { return isIn(tab, each->data()); };
    const auto counted = [&](const auto& list) { return std::ranges::count_if(list, isCounted); };
    return static_cast<int32_t>(tab == Tab_Etc ? counted(bag.craftMaterials)
                                               : counted(bag.items) + counted(bag.stackables));
}

void InventoryWidget::showCounts(const TeamInfo& team) {
    const std::pair<const TabMenu*, Label*> tabs[] = {{Tab_All, tmp_tabCountAll},
                                                      {Tab_Equip, tmp_tabCountEquip},
                                                      {Tab_Consumable, tmp_tabCountConsumable},
                                                      {Tab_Etc, tmp_tabCountEtc}};
    for (const auto& [tab, label] : tabs) GUIHelper::setInt(label, CalcCount(tab, team.inventory), true);
    fmtExpandInven->setParams({team.getTotalInventoryCount(), team.team.CurrentInventorySize()});
    GUIHelper::setText(fmtExpandCraftInven,
                       WithComma::Rate(team.getTotalCraftInventoryCount(),
                                       Data::LoadedTable<GameParameters>().MaxCraftInventory, true));
    GUIHelper::setLong(tmp_gold, team.team.gold, true);
}

void InventoryWidget::refreshInfos(const TeamInfo& team) {
    const bool sells = isSelling(), opens = isOpenAllBox();
    auto items = team.inventory.FindAllItems(
        [&](const ItemSchema& item) {
            return isListed(item.data()) && (!sells || sellWidget->filterItem(item));
        },
        false);
    auto materials = team.inventory.FindAllMaterials([&](const MaterialSchema& material) {
        if (!isListed(material.data()) || (opens && openAllItemBoxWidget->FindBox(material))) return false;
        return !sells || sellWidget->filterMaterial(material, material.num) > 0;
    });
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
    fixedItemCount_ = static_cast<int32_t>(rows_.size());
    add(items, false);
    add(materials, false);
}

void InventoryWidget::DoInvalidate() {
    const TeamInfo* const team = Session::getTeamInfo();
    if (!team) return;
    showCounts(*team);
    if (EngineHelper::setActive(filter, tabs_.selected() == Tab_Equip)) filter->onFilterChanged(slotType_);
    refreshInfos(*team);
    grid->Refresh(true);
    if (std::exchange(gridPosReset_, false)) grid->setPos(0);
}

void InventoryWidget::OnTabChanged(TabMenu& tab) {
    if (&tab == Tab_Equip && CharacterWindow::instance())
        CharacterWindow::instance()->linkInventoryCtrl(true);
    setGridPosFirst();
    DoInvalidate();
}

void InventoryWidget::selectSlot(ItemSlotType slotType) {
    slotType_ = slotType;
    setGridPosFirst();
    Invalidate();
}

// --- Its places, in full lines ---

int32_t InventoryWidget::count() const {
    const int32_t all = std::max(static_cast<int32_t>(rows_.size()), itemEmptyCount);
    const int32_t line = grid->calcCountPerLine();
    return (all + line - 1) / line * line;
}

void InventoryWidget::Set(int32_t idx, SceneObject& obj, bool force) {
    auto* const icon = obj.get<ItemIconWidget>();
    if (!icon) return;
    obj.setActive(true);
    const auto all = static_cast<int32_t>(rows_.size());
    if (Tab_SortDesc->selected() && idx >= fixedItemCount_ && idx < all)
        idx = all + fixedItemCount_ - idx - 1;
    const Row row = idx < all ? rows_[idx] : nullptr;
    if (!force && row && row == icon->GetBelong()) return;
    icon->ClearData(); // a tap must not find what was there before
    UIInvalidationQueue::Enqueue(uiInvalidationQueue, *icon, [=, this] { fill(*icon, row, force); });
}

InventoryWidget::Row InventoryWidget::selectedRow() const {
    return isOpenAllBox() ? openAllItemBoxWidget->ClickBelongItemSave : ItemDetailWindow::selectedBelong();
}

void InventoryWidget::fill(ItemIconWidget& icon, const Row& row, bool force) {
    if (const auto item = std::dynamic_pointer_cast<ItemSchema>(row)) {
        icon.SetInventory(item, force);
    } else if (const auto material = std::dynamic_pointer_cast<MaterialSchema>(row)) {
        fillStack(icon, material);
    } else {
        icon.Clear(ItemIconWidget::State::Empty2);
    }
    icon.SetSelected(row && row == selectedRow());
    icon.callback = [this](ItemIconWidget& tapped) { onTapped(tapped); };
}

void InventoryWidget::fillStack(ItemIconWidget& icon, const std::shared_ptr<MaterialSchema>& material) {
    icon.Set(material, isSelling() ? sellWidget->filterMaterial(*material, material->num) : material->num,
             true);
    const ItemData* const data = material->data();
    if (data && data->kindType == ItemKindType::Box) icon.SetApplyResult(data->canAbleLevel(mine().level()));
}

void InventoryWidget::SetSelected(const Row& row) {
    for (SceneObject* const cell : grid->Objs()) {
        auto* const icon = cell->get<ItemIconWidget>();
        if (icon) icon->SetSelected(row && icon->GetBelong() == row);
    }
}

// --- Taps ---

void InventoryWidget::onTapped(const ItemIconWidget& icon) {
    const auto item = icon.item();
    const auto material = icon.material();
    openAllItemBoxWidget->ClickBelongItemSave = icon.GetBelong();
    if (item) OnItemClicked(item);
    if (material) OnMaterialClicked(material);
}

void InventoryWidget::OnItemClicked(const std::shared_ptr<ItemSchema>& item) {
    if (isSelling()) {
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
        if (data && data->kindType == ItemKindType::Box) openAllItemBoxWidget->Add(material->type());
        DoInvalidate();
    } else if (auto* const window = getParent<CharacterWindow>()) {
        window->showMaterialDetail(material);
    }
}

void InventoryWidget::openBoxes(int32_t boxType) {
    if (isSelling()) sellWidget->Close();
    openAllItemBoxWidget->Show();
    openAllItemBoxWidget->Add(boxType);
    DoInvalidate();
}

// --- Selling ---

void InventoryWidget::sell(const std::shared_ptr<MaterialSchema>& material) {
    const ItemData* const data = material->data();
    if (!data || data->GetFlag(ItemFlag::NoSell))
        return Toast::ShowMsg(Toast::Key("invalid_itemflag_nosell"));
    const auto add = [self = Ref(this), material](int32_t number) {
        if (!self || !self->isSelling()) return;
        self->sellWidget->addMaterial(material, number);
        self->DoInvalidate();
    };
    const int32_t left = sellWidget->filterMaterial(*material, material->num);
    left > 1 ? ItemSplitWidget::Ask(material, 1, left, add) : add(left);
}

void InventoryWidget::OnSell() {
    if (isSelling()) return void(sellWidget->Close());
    auto* const window = getParent<CharacterWindow>();
    if (window) window->CloseDetailWindow();
    sellWidget->Show(true);
    sellWidget->sellTo = "inventory";
    sellWidget->onSell = [this] { Invalidate(); };
    if (isOpenAllBox()) openAllItemBoxWidget->Close();
    Invalidate();
}

// --- The ways out of it ---

void InventoryWidget::OnGoldBtn() {
    if (ContentLocks::get().isLock(ContentLockType::Store, true)) return;
    ButtonHandler::DoGoToShop(StoreMenuCategory::Gold, nullptr);
}

void InventoryWidget::OnMultiStrengthen() {
    const auto work = ItemTotalWorkType::MultiStrengthen;
    leadTo("ItemTotalWorkWindow", lockOf(work), {}, work);
}

void InventoryWidget::OnExpandInventory() {
    const TeamInfo* const team = Session::getTeamInfo();
    if (!team) return;
    const auto& parameters = Data::LoadedTable<GameParameters>();
    if (team->team.CurrentInventorySize() < parameters.getExpandInventoryMaxCount()) {
        const StoreData* const step =
            Data::LoadedTable<StoreTable>().Get(parameters.getExpandInventoryStoreItem());
        if (!step) return;
        if (team->GetPurchaseCount(TimeUtil::GetCurrentUSec(), *step) < step->restrictLimit) {
            return leadTo("ExpentionInvenWindow", ContentLockType::None);
        }
    }
    Toast::ShowMsg(Toast::Key("inventory.expandfull"));
}

} // namespace game
