#pragma once

#include <memory>
#include <vector>

#include "client/upgrade/batches/ItemMultiIdentifyWindow.h"
#include "client/upgrade/batches/ItemMultiReidentifyWindow.h"
#include "client/upgrade/batches/ItemMultiStrengthenWindow.h"
#include "client/upgrade/batches/ItemRegradeWindow.h"
#include "client/upgrade/batches/ItemSlotAddWindow.h"

namespace game {

// All that can be done with several items at once, a page for each. It begins with the page that was open
// last, or with that in its second parameter; its first one is the row of the stone that the player uses, or
// none.
class ItemTotalWorkWindow : public WidgetWindow {
public:
    Ref<TabMenuGroupWidget> mainTabs;
    Ref<ItemMultiStrengthenWindow> wndMultiStrengthen;
    Ref<ItemMultiIdentifyWindow> wndMultiIdentify;
    Ref<ItemMultiReidentifyWindow> wndMultiReidentify;
    Ref<ItemSlotAddWindow> wndSlotAdd;
    Ref<ItemRegradeWindow> wndRegrade;

    ItemTotalWorkType selectedTab = ItemTotalWorkType::MultiStrengthen;

    // Tells the player when the operators have closed it.
    static bool checkOpenAble(ItemTotalWorkType type);

    // Shows nothing when every page is closed.
    void Show(bool show) override;
    void onCreate() override;
    COMPONENT

private:
    class TabData;

    std::vector<ItemBatchWindow*> pages() const;
    static std::vector<std::shared_ptr<TabData>> buildTabs();
    void OpenWndControl(ItemTotalWorkType type);
};

} // namespace game
