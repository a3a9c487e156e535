#pragma once

#include "client/upgrade/batches/ItemBatchWindow.h"

namespace game {

// Finds out what several items are, by one of two methods. The tickets for it pay by themselves.
class ItemMultiIdentifyWindow : public ItemBatchWindow {
public:
    Ref<TabMenu> Tab_Normal, Tab_HighClass;

    ItemMultiIdentifyWindow() : ItemBatchWindow(ItemTotalWorkType::MultiIdentify) { MaxSelectCount = 20; }

    bool UseHighClass() const { return tabs.selected() == Tab_HighClass; }

    bool FilterItem(const ItemSchema& item) const override;
    bool isBelowTarget(const ItemSchema& item) const override { return FilterItem(item); }
    void SendRequest(const Items& items) override;

    // Its param is one of the tickets, which chooses the method.
    void Show(bool show) override;
    void DoInvalidate() override;
    COMPONENT

protected:
    std::vector<ItemType> stones() const override;
    void offerButton(const Items& chosen) override;

private:
    void chooseMethod(const ItemData* ticket);

    TabMenuGroup tabs;
};

} // namespace game
