#pragma once

#include <memory>

#include "client/inventory/storage/SendSealedItemWidget.h"
#include "client/inventory/storage/StorageItemDetailWindow.h"
#include "client/inventory/storage/StorageWidget.h"

namespace game {

// The character's bag beside his warehouse. Things go from one to the other, and from there to his fellows.
class StorageWindow : public WidgetWindow {
public:
    using Row = ItemDetailWindow::Row;

    Ref<StorageInventoryWidget> inventoryWidget;
    Ref<StorageWidget> storageWidget;
    Ref<SendSealedItemWidget> sendSealedItemWidget;
    Ref<SceneObject> detailWindowPivot; // where details open

    void showDetail(const Row& row, bool isStored); // once the warehouse is known
    void CloseDetailWindow();
    bool CloseSubWindow(); // the topmost of what is open over the panels. True also when nothing is

    // --- As the player does with what is shown in detail ---
    void OnTransfer(const Row& row); // of a stack as many as he says
    void OnOpenSendItemWidget(const std::shared_ptr<ItemSchema>& item);

    bool closeOthers() const override { return false; }
    bool shouldBeOnCloseBtnList() const override { return true; } // the main menu comes back after it
    void Show(bool show) override;
    bool Close() override;
    void DoInvalidate() override;
    void onEnable() override;
    COMPONENT

private:
    StorageItemDetailWindow& details() { return *detailWindow_.Get(true); }
    StorageItemDetailWindow* openDetails(); // or none
    void closeWhatIsGone();
    void moveItem(const ItemSchema& item, bool takesOut);
    void ProcessMoveMaterial(const std::shared_ptr<MaterialSchema>& material, bool takesOut);
    void RequestMoveMaterial(int32_t type, int32_t num, bool takesOut);

    DelayedUILoader<StorageItemDetailWindow> detailWindow_{[this] { return detailWindowPivot.get(); },
                                                           "Ui/Windows/StorageItemDetailWindow"};
};

} // namespace game
