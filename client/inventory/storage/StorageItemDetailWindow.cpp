/*
 * Turns the common item details into those of the storage window, with a button to move the thing
 * and one to send it on. It moves nothing itself: the taps go to callbacks that the owner sets.
 * The owner must also set isStored before a row is shown, since the label and the send button
 * depend on it.
 */
#include "client/inventory/storage/StorageItemDetailWindow.h"

#include "client/ui/windows/Window.h"
#include "records/team/items/ItemSchema.h"

namespace game {

AUTHORED(StorageItemDetailWindow, ItemDetailWindow, Btn_TransferItem, tmp_transfer, Btn_SendItemToOther,
         noStorage, noSendItem)

using EngineHelper::setActive;

void StorageItemDetailWindow::onCreate() {
    ItemDetailWindow::onCreate();
    onClick(Btn_TransferItem, [this] { OnTransferItem(); });
    onClick(Btn_SendItemToOther, [this] { OnSendItemToOther(); });
}

void StorageItemDetailWindow::OnTransferItem() {
    if (onTransferCallback) onTransferCallback(showingBelong());
}
void StorageItemDetailWindow::OnSendItemToOther() {
    // A stack of materials leaves item_ empty, so it can't be sent to another character.
    if (item_ && onOpenSendItemWidgetCallback) onOpenSendItemWidgetCallback(item_);
}

// Both refreshes end here, so a control switched on for one thing is set anew for the next. A null
// item hides the send button and both marks, since these exist only for single items.
void StorageItemDetailWindow::showControls(const ItemSchema* item) {
    for (Component* const tab : std::initializer_list<Component*>{Tab_Lock, Tab_HideCostume, Tab_Fix}) {
        setActive(tab, false);
    }
    setActive(BtnsAll, false);
    tmp_transfer->setText(textOf("storage", isStored ? "take" : "store"));
    setActive(Btn_SendItemToOther, item && isStored);
    setActive(noStorage, item && item->noStorage());
    setActive(noSendItem, item && item->noWrapping());
}

void StorageItemDetailWindow::InvalidateItemBtns(const ItemSchema& item) {
    showControls(&item);
}
void StorageItemDetailWindow::InvalidateMaterialBtns(const MaterialSchema&) {
    showControls(nullptr);
}

} // namespace game
