/*
 * Runs the choosing of items and a stone that the batch pages share, and shows the outcome. Show
 * fills both grids; what the player changes comes through onChanged, which asks for a redraw. The
 * redraw drops items that no longer qualify, draws the chosen ones and lets the page set up its
 * button. Confirming hands the selection to the page's SendRequest, and the page may answer with
 * celebrate, whose items stand in for the selection until a timer ends.
 */
#include "client/upgrade/batches/ItemBatchWindow.h"

#include <algorithm>

#include "client/ui/windows/Window.h"
#include "client/upgrade/CanvasLayers.h"
#include "client/upgrade/batches/ItemBatchListItem.h"
#include "data/items/ItemTable.h"
#include "records/team/items/ItemSchema.h"
#include "state/bag/ItemOrder.h"

namespace game {

AUTHORED(ItemBatchWindow, WidgetWindow, MaxSelectCount, canvas_array, itemSelectGrid, stoneGrid,
         rows<ItemBatchListItem>(selectedItems), optional(reqStoneCount), optional(price), Btn_Confirm,
         Btn_Clear, Btn_AutoSelect)

void ItemBatchWindow::onCreate() {
    onClick(Btn_Confirm, [this] { OnConfirm(); });
    onClick(Btn_Clear, [this] { OnClear(); });
    onClick(Btn_AutoSelect, [this] { OnAutoSelect(); });
}

void ItemBatchWindow::Show(bool show) {
    if (show) {
        if (const auto* const used = getParam<const ItemData*>()) lastStone_ = used->id;
        // Items left from an earlier celebration would hide the selection, since showSelected
        // prefers them.
        endCelebration();
        itemSelectGrid->Init<ItemSchema>(this);
        stoneGrid->Init(stones(), this);
        stoneGrid->setSelectItem(lastStone_);
        offerTargets();
        raiseOverHud(canvas_array);
    } else {
        clearParam();
    }
    WidgetWindow::Show(show);
}

// --- What there is to choose from ---

void ItemBatchWindow::RefreshItems(Items& items) {
    items = mine().inventory.FindAllItems([this](const ItemSchema& each) { return FilterItem(each); }, false);
    sort(items);
}

void ItemBatchWindow::sort(Items& items) const {
    sortByRating(items, mine().level(), true);
}

ButtonHandler::Checkers ItemBatchWindow::GetCheckers(const ItemSchema& item) {
    return {std::make_shared<ButtonHandler::Checker>(isBelowTarget(item))};
}

// With a MaxSelectCount of 50, an item still passes while 49 are selected and is refused at 50.
bool ItemBatchWindow::CheckToAdd(const ItemSchema& item) {
    return isBelowTarget(item) && itemSelectGrid->GetSelectedCount() < MaxSelectCount;
}

// The sort is stable, so stones of equal level keep the order of the table. With levels 3, 1 and 2
// and a lowest of 2, the stone of level 2 comes first and then that of level 3.
std::vector<ItemType> ItemBatchWindow::stonesOf(ItemKindType kind, int32_t lowest) {
    auto rows = Data::LoadedTable<ItemTable>().getItemsByKindType(kind);
    std::erase_if(rows, [=](const ItemData* each) { return each->level < lowest; });
    std::ranges::stable_sort(rows, {}, &ItemData::level);
    std::vector<ItemType> types;
    for (const ItemData* const each : rows) types.push_back(each->id);
    return types;
}

int32_t ItemBatchWindow::stoneCount() const {
    return mine().inventory.countMaterial(static_cast<int32_t>(stone()));
}

// --- Choosing ---

void ItemBatchWindow::onChanged() {
    // Kept for the next Show, which selects it again when the window gets no param.
    lastStone_ = stone();
    endCelebration();
    Invalidate();
}

void ItemBatchWindow::OnClear() {
    itemSelectGrid->ClearSelected();
    onChanged();
}
void ItemBatchWindow::OnAutoSelect() {
    itemSelectGrid->SetDefaultSelect(MaxSelectCount);
    onChanged();
}
void ItemBatchWindow::RemoveSelected(uint64_t id) {
    itemSelectGrid->RemoveSelected(id);
    onChanged();
}

void ItemBatchWindow::OnConfirm() {
    if (!ContentLocks::get().isLock(lockOf(work), true)) SendRequest(itemSelectGrid->GetSelectedItems());
}

// --- What it shows ---

void ItemBatchWindow::DoInvalidate() {
    if (!Session::getTeamInfo()) return;
    stoneGrid->DoInvalidate();
    // Has to come before the rows and the button, because both are made from the selection that it
    // trims.
    releaseOthers();
    showSelected();
    offerButton(itemSelectGrid->GetSelectedItems());
}

// Unselects items that have reached the target or are not offered any more.
void ItemBatchWindow::releaseOthers() {
    std::vector<uint64_t> ids;
    for (const auto& each : itemSelectGrid->GetSelectedItems()) {
        // Compares the objects and not just the ids, so an item whose object in the bag has been
        // replaced counts as gone too.
        const bool isThere = mine().inventory.findItem(each->Id) == each;
        if (!isThere || !FilterItem(*each) || !isBelowTarget(*each)) ids.push_back(each->Id);
    }
    itemSelectGrid->RemoveSelecteds(ids); // it is drawn anew in any case
}

void ItemBatchWindow::showSelected() {
    const Items shown = celebrated_.empty() ? itemSelectGrid->GetSelectedItems() : celebrated_;
    selectedItems->SetData<ItemBatchListItem>(
        shown, [this](const std::shared_ptr<ItemSchema>& item, ItemBatchListItem& row) {
            row.Set(item);
            // Holds the id and not the item, so that the callback does not keep the item alive.
            row.icon->callback = [this, id = item->Id](ItemIconWidget&) { RemoveSelected(id); };
        });
}

// Three chosen items make 3 needed, which the label sets against the stones he has and the last
// checker asks for. With nothing chosen it is 0, and the first checker fails.
void ItemBatchWindow::offerForStones(const Items& chosen, bool sells) {
    const auto needed = static_cast<int32_t>(chosen.size());
    const ItemType type = stone();
    GUIHelper::setRate(reqStoneCount, stoneCount(), needed);
    GUIHelper::setInt(price, 0);
    const auto goToShop = [type] { return ButtonHandler::OnGoToShop_Material(type); };
    using Checker = ButtonHandler::Checker;
    GUIHelper::SetInteractable(
        Btn_Confirm, Checker(needed > 0),
        Checker(type != ItemType::None, {}, sells ? Checker::GoToShop(goToShop) : nullptr),
        Checker(type, needed, goToShop));
}

List<uint64_t> ItemBatchWindow::idsOf(const Items& items) {
    List<uint64_t> ids;
    for (const auto& each : items) ids.edit().push_back(each->Id);
    return ids;
}

void ItemBatchWindow::showTry(bool on) {
    for (SceneObject* const each : selectedItems->Objs()) {
        if (auto* const row = each->activeSelf() ? each->get<ItemBatchListItem>() : nullptr) row->showTry(on);
    }
}

// An earlier celebration has to end first, or its timer would clear the new items too soon. The
// rows are filled before the search, because it goes by the item in each row's icon. It compares
// pointers, so `changed` must hold the same objects as `all`.
void ItemBatchWindow::celebrate(Items all, const Items& changed) {
    constexpr float duration = 1.2f;
    endCelebration();
    celebrated_ = std::move(all);
    showSelected();
    for (SceneObject* const each : selectedItems->Objs()) {
        auto* const row = each->activeSelf() ? each->get<ItemBatchListItem>() : nullptr;
        if (row && std::ranges::find(changed, row->icon->item()) != changed.end()) row->PlayEffect();
    }
    celebration_ = start(EngineHelper::delayed(duration, [this] {
        celebrated_.clear();
        Invalidate();
    }));
    // Brings the grids and the button up to date as well. Items that have reached the target leave
    // the selection now, though they are still shown as celebrated.
    Invalidate();
}

void ItemBatchWindow::endCelebration() {
    celebration_.stop();
    celebrated_.clear();
}

} // namespace game
