#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/windows/Parts.h"

namespace game {

// Lets the player choose from his bag. The window around it says what is there and what a tap does:
//
//     select->SetHandler(select->Tab_Equip, this, {}, false); // it is a Handler<ItemSchema>
//     select->Show(true);
class ItemSelectWidget : public WidgetBase, public SmartGrid::IDataProvider, public SmartGrid::IEmptyChecker {
public:
    // For ItemSchema or MaterialSchema.
    template <class T>
    class Handler {
    public:
        virtual ~Handler() = default;
        // 0 hides it. Of a stack so many can be chosen.
        virtual int32_t filter(const T& thing) = 0;
        // Of a stack as many as the player wants. Where he is asked it is a copy with that number.
        virtual void onSelected(const std::shared_ptr<T>& thing) = 0;
        // Whether all of the stack are taken without a question.
        virtual bool isSelectedOnlyOne(const T& /*thing*/) { return false; }
    };
    using ItemHandler = ProviderSlot<Handler<ItemSchema>>;
    using MaterialHandler = ProviderSlot<Handler<MaterialSchema>>;

    int32_t minCount = 20; // of places in the grid
    Ref<SmartGrid> grid;
    // Each tab and its count may be absent.
    Ref<TabMenu> Tab_All, Tab_Equip, Tab_Costume, Tab_Consume, Tab_Etc;
    Ref<Label> tmp_tabCountAll, tmp_tabCountEquip, tmp_tabCountCostume, tmp_tabCountConsumable,
        tmp_tabCountEtc;
    bool asksForCount = true; // how many of a stack
    // An item was drawn: for more marks on it.
    std::function<void(const std::shared_ptr<ItemSchema>& item, ItemIconWidget& icon)> OnItemRefreshed;

    // A component or a std::shared_ptr; without one there are no such things. Without a tab there are all.
    void SetHandler(const TabMenu* selectedTab, ItemHandler newItemHandler,
                    MaterialHandler newMaterialHandler, bool includeEquiped);

    // What is in the list, with the tab that is selected.
    const std::vector<std::shared_ptr<ItemSchema>>& getFullResItems() const { return items_; }
    const std::vector<std::shared_ptr<MaterialSchema>>& getFullResMaterials() const { return materials_; }

    void Show(bool show) override;
    void DoInvalidate() override;
    int32_t count() const override;
    bool isEmpty() override { return items_.empty() && materials_.empty(); }
    void Set(int32_t idx, SceneObject& obj, bool force) override;
    void onCreate() override;
    COMPONENT

private:
    bool isIn(const TabMenu* tab, const ItemData& data) const;
    int32_t countOf(const MaterialSchema& material) const;
    void refreshItems();
    void OnItemClicked(const ItemIconWidget& icon);
    void choose(const std::shared_ptr<MaterialSchema>& material);
    void OnSplitCompleted(int32_t type, int32_t number);

    TabMenuGroup tabs_;
    ItemHandler itemHandler_;
    MaterialHandler materialHandler_;
    bool includeEquiped_ = false;
    std::vector<std::shared_ptr<ItemSchema>> items_;
    std::vector<std::shared_ptr<MaterialSchema>> materials_;
    std::vector<int32_t> materialNums_; // how many of each can be chosen
};

} // namespace game
