/*
 * Shows one gained thing as an icon with a text and lets the player put it to use at once. Show
 * fills the popup, arranges it and starts the closing delay, and onFrame holds that delay while a
 * conversation plays.
 */
#include "client/hud/popups/items/GetItemPopUp.h"

#include "client/hud/MainUI.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(GetItemPopUp, PopUpBase, closeDelay, icon, optional(Btn_EquipNow), tmp_desc)

void GetItemPopUp::onCreate() {
    onClick(Btn_EquipNow, [this] {
        // Hidden before the request goes out, so that a second tap cannot send it again.
        EngineHelper::setActive(Btn_EquipNow, false);
        if (item_) item_->equipNow(mine());
    });
}

void GetItemPopUp::Show(std::shared_ptr<IGetItemInfo> item) {
    item_ = std::move(item);
    EngineHelper::setActive(Btn_EquipNow, item_->checkEquipNow());
    icon->clickable = false;
    item_->setTo(*icon, *tmp_desc, false);
    layOut();
    DoShow();
    Close(closeDelay);
}

// Arranges the icon and the text, which stands in the middle when there is no icon.
void GetItemPopUp::layOut() {
    const bool hasIcon = icon->object()->activeSelf();
    tmp_desc->alignment = {hasIcon ? 0.0f : 0.5f, 0.5f};
    if (hasIcon) return;
    Rect::of(*tmp_desc->object()).anchoredPosition.x = 0;
    Rect::of(*icon->object()).anchoredPosition.x = -tmp_desc->preferredWidth() / 2;
}

void GetItemPopUp::onFrame() {
    // GetItemPopupController reads this flag too, so its own countdown stands still together with
    // this one.
    isClosingDelayPlay = !MainUI::instance || !MainUI::instance->dialog()->isPlaying();
    PopUpBase::onFrame();
}

} // namespace game
