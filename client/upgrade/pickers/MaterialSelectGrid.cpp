/*
 * Shows a fixed list of materials with the player's stock of each and keeps at most one of them in
 * selected_. Taps and setSelectItem go through choose, which asks for a redraw and then tells the
 * handler. A redraw first counts the inventory again and releases a choice whose count has dropped
 * to 0. types_ and counts_ run parallel, so a place means the same material in both.
 */
#include "client/upgrade/pickers/MaterialSelectGrid.h"

#include <algorithm>

#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(MaterialSelectGrid, WidgetBase, rows<ItemIconWidget>(listGrid), optional(selectedIcon))

void MaterialSelectGrid::Init(std::vector<ItemType> types, ProviderSlot<Handler> handler,
                              std::function<void(ItemType)> gotoshop) {
    types_ = std::move(types);
    // Sized along with types_, as the grid takes its number of cells from counts_.
    counts_.assign(types_.size(), 0);
    handler_ = std::move(handler);
    gotoshop_ = std::move(gotoshop);
    selected_ = ItemType::None;
    listGrid->useRows<ItemIconWidget>();
    listGrid->SetData3([this] { return static_cast<int32_t>(counts_.size()); },
                       [this](int32_t idx, SceneObject& cell, bool) {
                           auto* const icon = cell.get<ItemIconWidget>();
                           cell.setActive(icon);
                           if (icon) showCell(*icon, idx);
                       });
    DoInvalidate();
}

void MaterialSelectGrid::Show(bool show) {
    if (show) listGrid->Init();
    WidgetBase::Show(show);
}

void MaterialSelectGrid::RefreshCounts() {
    const TeamInfo* const team = Session::getTeamInfo();
    // Without a team the counts stay 0, which also releases the choice.
    counts_.assign(types_.size(), 0);
    for (std::size_t i = 0; team && i < types_.size(); ++i) {
        counts_[i] = team->inventory.countMaterial(static_cast<int32_t>(types_[i]));
    }
    if (selected_ != ItemType::None && countOf(selected_) == 0) selected_ = ItemType::None;
    listGrid->Refresh(true);
    listGrid->setPos(0);
}

int32_t MaterialSelectGrid::countOf(ItemType type) const {
    const auto found = std::ranges::find(types_, type);
    return found == types_.end() ? 0 : counts_[found - types_.begin()];
}

void MaterialSelectGrid::DoInvalidate() {
    RefreshCounts();
    if (!selectedIcon) return;
    if (selected_ == ItemType::None) return selectedIcon->Clear(ItemIconWidget::State::Empty1);
    selectedIcon->Set(selected_, true);
    selectedIcon->addIcon.SetState(ItemIconWidget::AddIcon::Minus);
    selectedIcon->callback = [this](ItemIconWidget&) { choose(ItemType::None); };
}

void MaterialSelectGrid::showCell(ItemIconWidget& icon, std::size_t place) {
    const ItemType type = types_[place];
    const int32_t count = counts_[place];
    icon.Set(static_cast<int32_t>(type), count, type == selected_);
    // Compares when tapped, not when drawn, so a tap on the chosen material releases it.
    icon.callback = [this, type](ItemIconWidget&) { choose(type == selected_ ? ItemType::None : type); };
    if (!gotoshop_) return;
    GUIHelper::SetInteractable(icon.object(), ButtonHandler::Checker(count > 0, {}, [this, type] {
                                   gotoshop_(type);
                                   return true;
                               }));
}

// --- Choosing ---

void MaterialSelectGrid::choose(ItemType type) {
    // Set first, so that a handler that calls GetSelected in onChanged gets the new choice.
    selected_ = type;
    Invalidate();
    if (auto* const handler = handler_.get()) handler->onChanged();
}

void MaterialSelectGrid::setSelectItem(ItemType type) {
    if (type == selected_) return;
    // Fresh counts decide below whether the type can be chosen. Going from a material still in
    // stock to another, the handler hears twice: first with nothing chosen, then with the new one.
    // If the new one is used up, it hears once.
    RefreshCounts();
    if (selected_ != ItemType::None) choose(ItemType::None);
    if (countOf(type) > 0) choose(type);
}

ItemIconWidget* MaterialSelectGrid::iconOf(ItemType type) const {
    for (SceneObject* const each : listGrid->Objs()) {
        auto* const icon = each->get<ItemIconWidget>();
        // Hidden cells are passed over, as their icon may still hold a type shown earlier.
        if (icon && each->activeSelf() && icon->itemType() == type) return icon;
    }
    return nullptr;
}

} // namespace game
