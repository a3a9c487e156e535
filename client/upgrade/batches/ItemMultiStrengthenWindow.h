#pragma once

#include "client/upgrade/batches/ItemBatchWindow.h"

namespace game {

// Chooses items that ItemMultiStrengthenResultWindow then raises to one level, and the stone for it.
class ItemMultiStrengthenWindow : public ItemBatchWindow {
public:
    int32_t TargetStrengthenMin = 1, TargetStrengthenMax = 15;
    Ref<TabMenuGroupWidget> strBtns;

    ItemMultiStrengthenWindow() : ItemBatchWindow(ItemTotalWorkType::MultiStrengthen) {}

    // Whether the item is offered. Without a stone none is.
    bool FilterItem(const ItemSchema& item) const override;
    bool isBelowTarget(const ItemSchema& item) const override;
    void SendRequest(const Items& items) override;
    COMPONENT

protected:
    std::vector<ItemType> stones() const override;
    void offerTargets() override;
    void offerButton(const Items& chosen) override;

private:
    int32_t targetStrengthen = 0; // none yet
};

} // namespace game
