#pragma once

#include <memory>
#include <vector>

#include "client/inventory/bag/ItemSlotWidget.h"
#include "client/inventory/details/ItemDetailWindow.h"
#include "client/inventory/selling/SellWidget.h"
#include "client/ui/tabs/TabMenuGroupWidget.h"
#include "client/widgets/ModelViewer.h"

namespace game {

class ItemFilterTab;

// The wardrobe: the costumes that the player's character does not wear, and how he looks in them. A costume
// can be worn for its effect or only to be seen, each in its own places.
class CostumeWindow : public WidgetWindow, public SmartGrid::IDataProvider, public SmartGrid::IEmptyChecker {
public:
    // The costumes for one place; None for all.
    class TabData : public ITabData {
    public:
        const ItemSlotType slotType;

        explicit TabData(ItemSlotType slotType) : slotType(slotType) {}
        std::string getText() const override;
        void initNotifier(TabMenu& tab, INotifierWidget* notifier) override;
    };

    Ref<CostumePanelWidget> equipedCostumes, subCostumes; // worn for their effect, and only seen
    Ref<TabMenu> Tab_costumeType;                         // which of them is shown: selected, the first
    Ref<TabMenuGroupWidget> tabs;
    Ref<TabMenu> Tab_SortDesc; // turns the order round
    Ref<Button> Btn_Sell;
    Ref<ModelViewer> modelViewer;
    Ref<SellWidget> sellWidget;
    Ref<ItemFilterTab> filterTab;       // what the cart is filled with at once; may be absent
    Ref<SceneObject> detailWindowPivot; // where details open
    Ref<SceneObject> shade;             // over the list, meanwhile
    Ref<SmartGrid> grid;
    int32_t itemEmptyCount = 20; // places, at least

    // What is in the list, the best first.
    const std::vector<std::shared_ptr<ItemSchema>>& rows() const { return filtered_; }
    bool isSelling() const { return sellWidget->isActive(); }

    // --- As the player does ---
    void OnItemClicked(const std::shared_ptr<ItemSchema>& item, ItemSlotType slotType);
    void OnDeselect(ItemSlotWidget& slot);
    void OnSell();        // begins to sell, or ends it
    void AutoContainer(); // all that the filter takes, into the cart
    void OnToggle(TabMenu& tab);

    void Show(bool show) override;
    void DoInvalidate() override;
    int32_t count() const override;
    void Set(int32_t idx, SceneObject& obj, bool force) override;
    bool isEmpty() override { return filtered_.empty(); }
    void onCreate() override;
    void onEnable() override;
    void onFrame() override;
    COMPONENT

private:
    ItemDetailWindow& details() { return *detailWindow_.Get(true); }
    void selectItem(const std::shared_ptr<ItemSchema>& item, ItemSlotType slotType);
    void OnSellCallback(const ItemDetailWindow::Row& row);
    void refreshInfos();
    void showPreview(const MonsterInfo& hero);

    DelayedUILoader<ItemDetailWindow> detailWindow_{[this] { return detailWindowPivot.get(); },
                                                    "Ui/Windows/ItemDetailWindow"};
    std::vector<std::shared_ptr<TabData>> tabDatas_;
    ItemSlotType selectedTab_ = ItemSlotType::None;
    std::vector<std::shared_ptr<ItemSchema>> filtered_;
    bool gridPosReset_ = false;
};

} // namespace game
