/*
 * Keeps one chosen item and shows it in an icon. Set() stores the item and Clear() drops it, while
 * DoInvalidate() carries it into the icon, and does nothing without a team.
 */
#include "client/upgrade/ItemUpgradeWindow.h"

#include "client/ui/windows/Asker.h"
#include "client/ui/windows/Window.h"
#include "records/team/items/ItemSchema.h"

namespace game {

AUTHORED(ItemUpgradeWindow, WidgetWindow, icon, btn, optional(tmp_price))

void ItemUpgradeWindow::onCreate() {
    onClick(btn, [this] { OnBtn(); });
}

void ItemUpgradeWindow::Show(bool show) {
    if (show) object()->toLast();
    WidgetWindow::Show(show);
}

const ItemData* ItemUpgradeWindow::mainItemData() const {
    return mainItem_ ? mainItem_->data() : nullptr;
}
bool ItemUpgradeWindow::isThere() const {
    return mainItem_ && Session::getTeamInfo() && mine().inventory.findItem(mainItem_->Id);
}

void ItemUpgradeWindow::Set(const std::shared_ptr<ItemSchema>& item, bool invalidate) {
    // The inventory's own object with that Id is preferred to the one passed in; an item that
    // isn't found there is kept as given.
    const auto own = item && Session::getTeamInfo() ? mine().inventory.findItem(item->Id) : nullptr;
    // Setting item 7 again skips this; going from 7 to 9, or to or from none, does not.
    if (!item || !mainItem_ || item->Id != mainItem_->Id) Asker::turnAway(*this);
    mainItem_ = own ? own : item;
    icon->callback = [](ItemIconWidget&) {}; // he sees already what it is
    if (invalidate) Invalidate();
}

void ItemUpgradeWindow::Clear() {
    mainItem_ = nullptr;
    icon->Clear(ItemIconWidget::State::Empty1);
}

void ItemUpgradeWindow::DoInvalidate() {
    if (!Session::getTeamInfo()) return;
    icon->Set(mainItem_, true);
    if (!mainItem_) return;
    icon->SetEquipedMark(mine().inventory.isEquiped(mainItem_->Id));
    icon->addIcon.SetState(ItemIconWidget::AddIcon::None);
}

} // namespace game
