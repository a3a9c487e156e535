#pragma once

#include "client/inventory/details/ItemDetailWindow.h"

namespace game {

// A thing of StorageWindow in detail. It can only go to the other side, or to another character.
class StorageItemDetailWindow : public ItemDetailWindow {
public:
    Ref<Button> Btn_TransferItem; // calls onTransferCallback
    Ref<Label> tmp_transfer;      // on it: where to
    Ref<Button> Btn_SendItemToOther;
    Ref<SceneObject> noStorage, noSendItem;
    std::function<void(std::shared_ptr<ItemSchema> item)> onOpenSendItemWidgetCallback;
    bool isStored = false; // it is in the warehouse, not in the bag

    bool Close() override { return CloseSub(); }
    void onCreate() override;
    COMPONENT

protected:
    void InvalidateItemBtns(const ItemSchema& item) override;
    void InvalidateMaterialBtns(const MaterialSchema& material) override;
    void offerTutorials() override {}

private:
    void OnTransferItem();
    void OnSendItemToOther();
    void showControls(const ItemSchema* item); // null for a stack of materials
};

} // namespace game
