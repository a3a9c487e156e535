#pragma once

#include <limits>

#include "client/upgrade/batches/ItemBatchWindow.h"

namespace game {

// Tries to open one more option slot on each item. It takes a stone and gold for each try.
class ItemSlotAddWindow : public ItemBatchWindow {
public:
    ItemSlotAddWindow() : ItemBatchWindow(ItemTotalWorkType::SlotAdd) { MaxSelectCount = 15; }

    bool FilterItem(const ItemSchema& item) const override;
    bool isBelowTarget(const ItemSchema& item) const override;
    void SendRequest(const Items& items) override;
    COMPONENT

protected:
    std::vector<ItemType> stones() const override {
        return stonesOf(ItemKindType::SlotExpand, std::numeric_limits<int32_t>::min());
    }
    void offerButton(const Items& chosen) override;
};

} // namespace game
