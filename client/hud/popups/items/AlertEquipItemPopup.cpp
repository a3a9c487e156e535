/*
 * Proposes newly gained items for equipping, each in a small pop-up of its own. EquipItemAlerts
 * decides whether an item deserves one, reuses a hidden pop-up or copies the template, and closes
 * those whose item can no longer be equipped. The pop-up holds its item and equips it at a press
 * of the button.
 */
#include "client/hud/popups/items/AlertEquipItemPopup.h"

#include <algorithm>

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/windows/Window.h"
#include "engine/templates/Templates.h"

namespace game {

AUTHORED(AlertEquipItemPopup, PopUpBase, itemIconWidget, btnEquip, btnClose, tmpItemName)
AUTHORED(EquipItemAlerts, Component, objAlertEquipItem)

void AlertEquipItemPopup::onCreate() {
    onClick(btnClose, [this] { DoClose(); });
    onClick(btnEquip, [this] {
        DoClose();
        item_->equipNow(mine());
    });
}

void AlertEquipItemPopup::SetEquipItemPopUp(std::shared_ptr<GotThing> item) {
    item_ = std::move(item);
    // The parameter has been moved from, so item_ is used; it must not be null.
    item_->setTo(*itemIconWidget, *tmpItemName, true);
    DoShow();
}

// --- All of them ---

void EquipItemAlerts::onCreate() {
    objAlertEquipItem->object()->setActive(false);
}

void EquipItemAlerts::AddEquipItemPopup(const std::shared_ptr<GotThing>& item) {
    const auto same = std::ranges::find_if(equipItemPopupList_, [&](const auto& each) {
        // Hidden pop-ups still hold their last item, so only active ones are compared.
        return each->isActive() && each->Item()->CheckIsSameSlot(*item);
    });
    // An item that is no better than the one already proposed for its slot is dropped.
    if (same != equipItemPopupList_.end() && !item->IsBetterThanItem(*(*same)->Item())) return;
    GetAvailableItemPopup().SetEquipItemPopUp(item);
}

AlertEquipItemPopup& EquipItemAlerts::GetAvailableItemPopup() {
    auto free = std::ranges::find_if(equipItemPopupList_, [](const auto& each) { return !each->isActive(); });
    if (free == equipItemPopupList_.end()) {
        SceneObject* const made = Templates::copy(*objAlertEquipItem->object(), object());
        // Inserting may invalidate the old iterator, so the one returned is kept. Pop-ups are
        // never removed here, just hidden and used again.
        free = equipItemPopupList_.insert(free, made->get<AlertEquipItemPopup>());
    }
    (*free)->object()->toFirst();
    return **free;
}

void EquipItemAlerts::CheckEquipItemPopup() {
    for (const auto& each : equipItemPopupList_) {
        // Whether it can be equipped is asked only if the item still exists.
        if (each->isActive() && !(each->Item()->ExistCheck() && each->Item()->checkEquipNow()))
            each->DoClose();
    }
}

} // namespace game
