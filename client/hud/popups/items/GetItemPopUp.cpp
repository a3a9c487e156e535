#include "client/hud/popups/items/GetItemPopUp.h"

#include "client/hud/MainUI.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(GetItemPopUp, PopUpBase, closeDelay, icon, optional(Btn_EquipNow), tmp_desc)

void GetItemPopUp::onCreate() {
    onClick(Btn_EquipNow, [this] {
        EngineHelper::setActive(Btn_EquipNow, false);
        if (item_) item_->equipNow(mine());
    });
}

void GetItemPopUp::Show(std::shared_ptr<IGetItemInfo> item) {
    item_ = std::move(item);
    EngineHelper::setActive(Btn_EquipNow, item_->checkEquipNow());
    icon->clickable = false;
    item_->setTo(*icon, *tmp_desc, false);
    DoShow();
    Close(closeDelay);
}

void GetItemPopUp::onFrame() {
    isClosingDelayPlay = !MainUI::instance || !MainUI::instance->dialog()->isPlaying();
    PopUpBase::onFrame();
}

} // namespace game
