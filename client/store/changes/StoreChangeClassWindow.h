#pragma once

#include <map>
#include <memory>
#include <vector>

#include "client/inventory/picking/ItemSelectWidget.h"
#include "client/widgets/MonsterClassWidget.h"
#include "client/widgets/avatars/PhotoWidget.h"
#include "client/widgets/labels/PriceWidget.h"

namespace game {

class StoreData;

// An item that the new class takes along, and what becomes of it.
class StoreChangeClassItemWidget : public WidgetBase {
public:
    Ref<ItemIconWidget> src, target;

    void Set(const std::shared_ptr<ItemSchema>& item, const std::shared_ptr<ItemSchema>& changed); // or none
    COMPONENT

private:
    void OnRemove(const ItemIconWidget& tapped);
};

// Sells the character another class, with equipment that becomes what the new class wears in its place. The
// parameter is the store's entry, a const StoreData*.
class StoreChangeClassWindow : public WidgetWindow, public ItemSelectWidget::Handler<ItemSchema> {
public:
    Ref<Dropdown> dropdown;
    Ref<SceneObject> selectFirst; // while no class is chosen
    Ref<MonsterClassWidget> beforeClass, targetClass;
    Ref<PhotoWidget> beforeImg, targetImg;
    Ref<ItemSelectWidget> itemSelectWidget;
    Ref<SmartGrid> itemsToChange; // of StoreChangeClassItemWidget
    std::vector<Ref<Toggle>> agrees;
    Ref<PriceWidget> price, priceItemChange;
    Ref<Button> Btn_Confirm;

    void OnDropdownChanged(int32_t index); // in the list of classes, 0 for none; nothing goes along yet
    const ItemData* FindEquivalentItem(const ItemData& item); // of the chosen class, null for none
    // Plus: it can go along. Minus: it does. Disabled: the class has nothing like it. None for all else.
    ItemIconWidget::AddIcon GetState(const ItemSchema& item);
    void AddItemChange(const std::shared_ptr<ItemSchema>& item);
    void DoConfirm();

    void RemoveItemChange(const std::shared_ptr<ItemSchema>& item);

    int32_t filter(const ItemSchema& item) override;
    void onSelected(const std::shared_ptr<ItemSchema>& item) override;
    bool closeOthers() const override { return false; }
    bool shouldBeOnCloseBtnList() const override { return true; } // the back key leads to the store behind it
    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    struct Change {
        std::shared_ptr<ItemSchema> source, preview;
    };

    const StoreData& data() const { return *getParam<const StoreData*>(); }
    void showItems();
    void showPrices();

    std::vector<RaceType> raceTypes_; // of the list; the first one is none
    RaceType selectedRaceType_;
    std::vector<Change> changes_;
    // What the chosen class wears in place of each, null for none.
    std::map<ItemType, const ItemData*> cached_;
};

} // namespace game
