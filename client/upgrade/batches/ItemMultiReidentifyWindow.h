#pragma once

#include "client/upgrade/batches/ItemBatchWindow.h"

namespace game {

// Draws the tiers of items anew. Those that reach the wanted one leave the selection, so the player goes on
// with the rest.
class ItemMultiReidentifyWindow : public ItemBatchWindow {
public:
    Ref<TabMenuGroupWidget> tierBtns;

    ItemMultiReidentifyWindow() : ItemBatchWindow(ItemTotalWorkType::MultiReidentify) {}

    bool FilterItem(const ItemSchema& item) const override;
    bool isBelowTarget(const ItemSchema& item) const override;
    void SendRequest(const Items& items) override;
    COMPONENT

protected:
    std::vector<ItemType> stones() const override { return stonesOf(ItemKindType::ReidentifyStone); }
    void offerTargets() override;
    void sort(Items& items) const override;
    void offerButton(const Items& chosen) override;

private:
    int32_t tierFilter = 10; // the wanted one
};

} // namespace game
