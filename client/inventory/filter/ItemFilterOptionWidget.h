#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "client/inventory/filter/ItemFilterRules.h"
#include "client/ui/windows/Parts.h"

namespace game {

// Where a player chooses what a filter takes. It begins with a summary; from there he goes to categories, and
// to the values of one. What he chooses is saved once he says so there. ItemFilterTab opens it.
class ItemFilterOptionWidget : public WidgetBase {
public:
    using WidgetType = ItemFilter::WidgetType;
    using CategoryType = ItemFilter::CategoryType;
    using EquipType = ItemFilter::EquipType;
    GAME_NESTED_ENUM(Page, Main, Category, ItemType, ItemType_2) // the last one is that of equipment

    WidgetType widgetType = WidgetType::InventorySell;
    std::vector<Ref<SceneObject>> objPages; // by Page
    Ref<Label> tmp_title;
    Ref<Button> btn_back; // a page back

    // --- Main ---
    Ref<SmartGrid> mainGrid;
    Ref<Button> btn_setting;
    Ref<Button> btn_autoTake; // does it now. What is found is destroyed by itself: then it empties the filter
    Ref<Label> tmp_autoTake;

    Ref<SmartGrid> categoryGrid;

    // --- ItemType ---
    Ref<SmartGrid> itemTypeGrid;
    Ref<TabMenu> tab_allCheck;
    Ref<Button> btn_settingSave, btn_cancel;

    // --- ItemType_2 ---
    Ref<SmartGrid> rankGrid, classGrid, strengthenGrid, optionSlotGrid;
    Ref<TabMenu> tab_rankAllCheck, tab_classAllCheck, tab_strengthenAllCheck, tab_optionSlotAllCheck;
    Ref<SceneObject> strengthenGroup; // with its grid; what is found is not strengthened
    Ref<Button> btn_settingSave_2, btn_cancel_2;

    std::function<void()> containAction; // what btn_autoTake does; may be absent

    // --- As the player does ---
    void AutoSetting();
    void AutoContain();
    void Back();
    void Complete();
    void Cancel();

    Page currentPage() const { return currentPage_; }

    void DoInvalidate() override;
    void onCreate() override;
    void onEnable() override; // from the beginning, with what is saved
    COMPONENT

private:
    // Values of equipment that stand together.
    struct Group {
        SmartGrid* grid;
        TabMenu* all; // chooses all of them, or none
        std::vector<EquipType> values;
    };

    // Whether categories of this filter have others below them.
    bool hasDepth() const {
        return widgetType == WidgetType::InventorySell || widgetType == WidgetType::AutoDestroy;
    }
    bool isFeeding() const {
        return widgetType == WidgetType::PetLevelUp || widgetType == WidgetType::VehicleLevelUp;
    }
    bool isSelling() const { return !isFeeding() && widgetType != WidgetType::AutoDestroy; }

    std::vector<CategoryType> categories() const;
    std::vector<std::string> offeredValues() const; // on the page ItemType
    std::vector<Group> groups() const;
    bool hasAll(const std::vector<std::string>& values) const;
    bool isComplete() const;

    void openCategory(CategoryType category);
    void leavePage(bool toMain);
    void ItemCheckProcess(const std::string& value, bool isCheck);
    void AllCheck(TabMenu& tab);
    void checkAll(TabMenu& tab, const std::vector<std::string>& values); // of a group

    void PageShow(Page page, bool isinitpos);
    void showTitle();
    void showMain();
    void showCategories();
    void showValues(SmartGrid& grid, const std::vector<std::string>& values);
    void showChecks();

    ItemFilter saveTypeDic_, selectTypeDic_; // the saved one, and that which the player changes
    CategoryType currentSelectCategory_ = CategoryType::Armor;
    Page currentPage_ = Page::Main;
    int32_t categoryDepth_ = 0; // 0 on Main, 3 at values
};

} // namespace game
