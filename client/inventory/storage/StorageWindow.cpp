/*
 * Runs the bag and the warehouse side by side and moves things between them. A tap on a row
 * reaches showDetail, and the buttons in the details come back through the callbacks that Show
 * sets. OnTransfer checks the rules and the room, then sends a request for an item or for a stack.
 * The replies change the team's data elsewhere, and a modified inventory makes this window redraw
 * and close whatever shows a thing that has gone.
 */
#include "client/inventory/storage/StorageWindow.h"

#include "client/battle/presentation/camera/BattleCamera.h"
#include "client/hud/MainUI.h"
#include "client/inventory/bag/CharacterWindow.h"
#include "client/inventory/picking/ItemSplitWidget.h"
#include "client/net/shortcuts/ShortcutSlotDataMgr.h"
#include "client/ui/drag/DragHandler.h"
#include "client/ui/windows/Window.h"
#include "core/log/Logger.h"
#include "data/items/ItemData.h"
#include "messages/inventory/Warehouse.h"
#include "state/bag/Storing.h"

namespace game {

AUTHORED(StorageWindow, WidgetWindow, inventoryWidget, storageWidget, sendSealedItemWidget, detailWindowPivot)

// --- Shown and hidden ---

void StorageWindow::Show(bool show) {
    BattleCamera::SetSideMode(*this, show);
    const CharacterWindow* const bag = CharacterWindow::instance();
    // When this window hides, dragging stays on as long as the character window is still active.
    DragHandler::SetDragMode(show || (bag && bag->isActive())); // that may be open below
    if (show) {
        details().onTransferCallback = [this](const Row& row) { OnTransfer(row); };
        details().onOpenSendItemWidgetCallback = [this](const auto& item) { OnOpenSendItemWidget(item); };
        // Details and sending start hidden, so nothing from an earlier visit shows over the
        // freshly reset panels.
        details().Show(false);
        sendSealedItemWidget->Show(false);
        inventoryWidget->init();
        storageWidget->init();
        if (MainUI::instance) MainUI::instance->hideMainMenu();
    } else {
        ShortcutSlotDataMgr::refreshSlotUI();
    }
    WidgetWindow::Show(show);
}

bool StorageWindow::Close() {
    CloseSubWindow();
    return WidgetWindow::Close();
}
bool StorageWindow::CloseSubWindow() {
    // The order is from top to bottom: the question about the number lies over the details. One
    // call closes just the first active one, so an open question leaves the details standing.
    WidgetBase* const above[] = {WindowManager::get<ItemSplitWidget>(false), openDetails()};
    for (WidgetBase* const each : above) {
        if (each && each->isActive()) return each->Close();
    }
    return true;
}

void StorageWindow::onEnable() {
    listen(Session::onModifiedInventory, [this] { Invalidate(); });
}

void StorageWindow::DoInvalidate() {
    inventoryWidget->DoInvalidate();
    storageWidget->DoInvalidate();
    // What is gone must close before the details are redrawn, or they would be drawn for a thing
    // the player no longer has there.
    closeWhatIsGone();
    if (StorageItemDetailWindow* const open = openDetails()) open->DoInvalidate();
}

// The player may have lost his line when the server had moved or sent the thing, and before he heard it.
void StorageWindow::closeWhatIsGone() {
    // A warehouse that isn't loaded can't tell what is missing: everything in it would look gone,
    // and the details would close for no reason.
    if (!StorageWidget::IsWarehouseLoaded()) return;
    const auto isIn = [](const auto& bag, const IBelongItem& row) {
        // For a stack one remaining piece is enough, so the details stay open after a part was
        // moved. A single item is looked up by its id.
        return row.isStackable() ? bag.hasMaterial(row.itemType(), 1) : bag.findItem(row.ID()) != nullptr;
    };
    const StorageItemDetailWindow* const open = openDetails();
    const Row row = open ? open->showingBelong() : nullptr;
    // Only the side the row was opened from is searched, so a thing that went to the other side
    // counts as gone.
    if (row && !(open->isStored ? isIn(mine().warehouse, *row) : isIn(mine().inventory, *row)))
        CloseDetailWindow();
    const bool isSending = sendSealedItemWidget->isActive();
    if (isSending && !mine().findWarehouseItem(sendSealedItemWidget->itemId())) sendSealedItemWidget->Close();
}

// --- Details ---

StorageItemDetailWindow* StorageWindow::openDetails() {
    StorageItemDetailWindow* const made = detailWindow_.Get(false);
    return made && made->isActive() ? made : nullptr;
}
void StorageWindow::CloseDetailWindow() {
    if (StorageItemDetailWindow* const open = openDetails()) open->Close();
}

void StorageWindow::showDetail(const Row& row, bool isStored) {
    if (!StorageWidget::IsWarehouseLoaded()) return Toast::ShowMsg(Toast::Key("storage.loading"));
    sendSealedItemWidget->Show(false);
    // Has to be set before ShowRow, because the buttons and the label are chosen from it.
    details().isStored = isStored;
    details().onClosed = [this] { Invalidate(); };
    details().ShowRow(row);
    Invalidate();
}

void StorageWindow::OnOpenSendItemWidget(const std::shared_ptr<ItemSchema>& item) {
    if (item->noWrapping()) return Toast::ShowMsg(Toast::Key("warehouse.nowrapping"));
    // The widget keeps only the id, so it doesn't depend on the details, which close next.
    sendSealedItemWidget->Open(item->Id);
    CloseDetailWindow();
}

// --- From one side to the other ---

void StorageWindow::OnTransfer(const Row& row) {
    // An empty row, or a type without item data, ends the transfer silently.
    const ItemData* const data = row ? Data::GetItemData(row->itemType()) : nullptr;
    if (!data) return;
    const bool takesOut = details().isStored;
    Logger::Log(format("StorageWidgetType:{0}", takesOut ? "Storage" : "Inventory"));
    const auto item = std::dynamic_pointer_cast<ItemSchema>(row);
    // An item says itself whether it must stay in the bag. Among stacks only the wrapping paper
    // must, since sending takes it from the bag. The rule holds for storing alone; taking out is
    // not barred.
    const bool mustStay = item ? item->noStorage() : row->itemType() == Storing::wrappingPaper;
    if (!takesOut && mustStay) return Toast::ShowMsg(Toast::Key("warehouse.nostorage"));
    // Room is checked on the receiving side and for one piece, before the player is asked how many
    // of a stack to move.
    if (takesOut && !mine().hasEmptyInventory(*data, 1)) {
        return Toast::ShowMsg(Toast::Key("warehouse.inventoryfull"));
    }
    if (!takesOut && !mine().hasEmptyWarehouse(*data, 1)) {
        return Toast::ShowMsg(Toast::Key("warehouse.warehousefull"));
    }
    item ? moveItem(*item, takesOut)
         : ProcessMoveMaterial(std::dynamic_pointer_cast<MaterialSchema>(row), takesOut);
}

void StorageWindow::moveItem(const ItemSchema& item, bool takesOut) {
    NetMsg::WarehouseItem request;
    // True becomes 1, the value by which the reply handlers recognise a move into the bag.
    request.actionType = takesOut;
    request.item_id = item.Id;
    ask(this, request, [this](const NetMsg::WarehouseItem::Result&) { CloseSubWindow(); });
}

void StorageWindow::ProcessMoveMaterial(const std::shared_ptr<MaterialSchema>& material, bool takesOut) {
    const int32_t num = material->num;
    // A stack below 1 is only logged, and a single piece moves without a question. A stack of 20
    // opens the question with 20 for both numbers.
    if (num < 1) return Logger::Log(format("Wrong material num : {0}", num));
    if (num == 1) return RequestMoveMaterial(material->type(), num, takesOut);
    ItemSplitWidget::Ask(material, num, num,
                         [self = Ref(this), type = material->type(), takesOut](int32_t chosen) {
                             if (self) self->RequestMoveMaterial(type, chosen, takesOut);
                         });
}

void StorageWindow::RequestMoveMaterial(int32_t type, int32_t num, bool takesOut) {
    // The details close at once here, before the server answers, while moveItem leaves them open
    // until the reply.
    CloseDetailWindow();
    NetMsg::WarehouseMaterial request;
    request.actionType = takesOut;
    request.item_id = type;
    request.count = num;
    ask(this, request, [this](const NetMsg::WarehouseMaterial::Result&) { CloseSubWindow(); });
}

} // namespace game
