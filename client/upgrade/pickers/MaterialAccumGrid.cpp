/*
 * Moves things from a list into accumList, one with each tap, for as long as the handler lets it.
 * A tap goes through AddAccum, which asks the handler and then has it count again, and ends in
 * DoInvalidate. There buildList_, if given, refills items_ and pieces_ before the cells are drawn;
 * without it the tap itself removes the thing from them.
 */
#include "client/upgrade/pickers/MaterialAccumGrid.h"

#include <algorithm>

#include "client/ui/toasts/Hint.h"
#include "client/ui/windows/Window.h"
#include "data/items/ItemData.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"

namespace game {

AUTHORED(MaterialAccumGrid, WidgetBase, rows<ItemIconWidget>(listGrid))

void MaterialAccumGrid::Init(ProviderSlot<Handler> handler, std::function<void()> buildList) {
    handler_ = std::move(handler);
    buildList_ = std::move(buildList);
    listGrid->useRows<ItemIconWidget>();
    listGrid->SetData3([this] { return count(); },
                       [this](int32_t idx, SceneObject& cell, bool force) { showCell(cell, idx, force); });
    ResetAccum();
}

void MaterialAccumGrid::SetListUpdate(std::vector<std::shared_ptr<ItemSchema>> items,
                                      std::vector<std::shared_ptr<MaterialSchema>> pieces) {
    // Only stores: buildList_ may call this from within DoInvalidate, so a refresh here would
    // recurse.
    items_ = std::move(items);
    pieces_ = std::move(pieces);
}

void MaterialAccumGrid::ResetAccum() {
    isMaxExp = false;
    accumList.clear();
    DoInvalidate();
}

void MaterialAccumGrid::Show(bool show) {
    if (show) {
        listGrid->Init();
        listGrid->setPos(0);
    }
    WidgetBase::Show(show);
}

void MaterialAccumGrid::DoInvalidate() {
    if (buildList_) buildList_();
    listGrid->Refresh(true);
}

void MaterialAccumGrid::showCell(SceneObject& cell, int32_t place, bool force) {
    auto* const icon = cell.get<ItemIconWidget>();
    cell.setActive(icon);
    if (!icon) return;
    icon->callback = [this](ItemIconWidget& tapped) { OnListItemClicked(tapped); };
    const auto pieces = static_cast<int32_t>(pieces_.size());
    // Pieces come before items: with 3 pieces, place 4 shows items_[1].
    if (place >= pieces) return icon->SetInventory(items_[place - pieces], force);
    icon->Set(pieces_[place], 1, force);
    EngineHelper::setActive(icon->tmp_num, false);
}

// --- Taking ---

void MaterialAccumGrid::OnListItemClicked(const ItemIconWidget& icon) {
    // Both are fetched before AddAccum, whose refresh may give this icon another thing.
    const auto item = icon.item();
    const auto piece = icon.material();
    if (!Data::GetItemData(icon.itemType()) || (!item && !piece)) return;
    const bool added = item ? AddAccum(item) : AddAccum(piece);
    if (added && !buildList_) {
        std::erase(items_, item);
        std::erase(pieces_, piece);
    }
    MaxExpCheck(added);
    if (!added) Toast::ShowMsg(hint("feed.enough"));
    DoInvalidate();
}

bool MaterialAccumGrid::AddAccum(const std::shared_ptr<ISchema>& thing) {
    auto* const handler = handler_.get();
    if (!handler) return false;
    if (std::ranges::find(accumList, thing) == accumList.end()) {
        // Asks about the list without the new thing, so the last one may overshoot. If the handler
        // refuses from 100 on and things bring 30, the fourth still joins at 90 and the fifth is
        // refused at 120.
        if (!handler->OnAccum(accumList)) return false;
        accumList.push_back(thing);
    }
    handler->OnAccum(accumList);
    handler->AccumFinish();
    DoInvalidate();
    return true;
}

} // namespace game
