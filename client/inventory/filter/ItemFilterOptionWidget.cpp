/*
 * Leads a player from a summary of the saved filter through categories to the values of one, and
 * writes his choice back. Two copies carry the data: saveTypeDic_ is what is stored and listed on
 * Main, selectTypeDic_ is the working copy that checks change. openCategory fills the working copy
 * from the saved one, and Complete copies it back and stores it. currentSelectCategory_ and
 * categoryDepth_ decide what is offered and where a page leads, so they are set before PageShow,
 * which redraws everything from them.
 */
#include "client/inventory/filter/ItemFilterOptionWidget.h"

#include <algorithm>

#include "client/inventory/filter/ItemFilterDatas.h"
#include "client/inventory/filter/ItemFilterOptionElement.h"
#include "client/ui/windows/Window.h"
#include "data/characters/ChrTable.h"
#include "data/items/ItemData.h"
#include "data/items/MaterialTypeTable.h"

namespace game {

AUTHORED(ItemFilterOptionWidget, WidgetBase, widgetType, objPages, tmp_title, btn_back,
         rows<ItemFilterOptionElement>(mainGrid), btn_setting, btn_autoTake, tmp_autoTake,
         rows<ItemFilterOptionElement>(categoryGrid), rows<ItemFilterOptionElement>(itemTypeGrid),
         tab_allCheck, btn_settingSave, btn_cancel, rows<ItemFilterOptionElement>(rankGrid),
         rows<ItemFilterOptionElement>(classGrid), rows<ItemFilterOptionElement>(strengthenGrid),
         rows<ItemFilterOptionElement>(optionSlotGrid), tab_rankAllCheck, tab_classAllCheck,
         tab_strengthenAllCheck, tab_optionSlotAllCheck, strengthenGroup, btn_settingSave_2, btn_cancel_2)

using CategoryType = ItemFilter::CategoryType;
using EquipType = ItemFilter::EquipType;
using Page = ItemFilterOptionWidget::Page;

void ItemFilterOptionWidget::onCreate() {
    onClick(btn_setting, [this] { AutoSetting(); });
    onClick(btn_autoTake, [this] { AutoContain(); });
    onClick(btn_back, [this] { Back(); });
    // Both value pages have their own save and cancel buttons, which share one handler each.
    for (Button* const each : {btn_settingSave.get(), btn_settingSave_2.get()})
        onClick(each, [this] { Complete(); });
    for (Button* const each : {btn_cancel.get(), btn_cancel_2.get()}) onClick(each, [this] { Cancel(); });
    // Only the page ItemType has a fixed handler for choosing all; the tabs of the equipment
    // groups get theirs in PageShow.
    tab_allCheck->callback = [this](TabMenu& tab) { AllCheck(tab); };
}

void ItemFilterOptionWidget::onEnable() {
    // widgetType has to be set before the widget is enabled, since it picks the filter that is
    // loaded here. The working copy is left alone until openCategory fills it.
    saveTypeDic_ = ItemFilter::saved(widgetType);
    currentSelectCategory_ = CategoryType::Armor;
    categoryDepth_ = 0;
    PageShow(Page::Main, true);
}

void ItemFilterOptionWidget::DoInvalidate() {
    // Redraws in place: the lists keep their position.
    PageShow(currentPage_, false);
}

// --- What there is to choose ---

std::vector<CategoryType> ItemFilterOptionWidget::categories() const {
    using enum CategoryType;
    // Comes before the tests of depth, because a feeding filter also stands at depth 1 here but
    // has a single flat list of categories.
    if (isFeeding()) return {Armor, Accessory, Weapon, Consumable};
    // Depth is tested before the category: on the first visit currentSelectCategory_ is still
    // Armor from onEnable and says nothing about this page.
    if (categoryDepth_ == 1 && widgetType == WidgetType::AutoDestroy) return {Equip};
    if (categoryDepth_ == 1) return {Equip, Consumable, Material};
    // From here on it is depth 2, below the category that was opened or returned to.
    if (currentSelectCategory_ == Equip) return {Armor, Accessory, Weapon};

    std::vector<CategoryType> found;
    const auto add = [&](const auto& kinds) {
        for (const auto kind : kinds) {
            // Kinds that have no category of their own are left out of the list.
            if (const auto category = ItemFilter::categoryOf(kind)) found.push_back(*category);
        }
    };
    if (currentSelectCategory_ == Consumable) add(ItemFilterDatas::Instance().ConsumptionKindTypeList());
    if (currentSelectCategory_ == Material) add(ItemFilterDatas::Instance().MaterialTypeList());
    return found;
}

template <class T>
static std::vector<std::string> namesOf(const std::vector<T>& values) {
    std::vector<std::string> names;
    for (const T value : values) names.push_back(toText(value));
    return names;
}

static std::vector<std::string> itemsOf(ItemKindType kind, bool toSell) {
    std::vector<std::string> names;
    for (const ItemData* const item : Data::GetItemDataAll()) {
        const bool isOffered =
            item->kindType == kind && !item->disabled && !item->GetFlag(ItemFlag::NoFilter);
        // A filter that sells leaves out what cannot be sold, while one that destroys still offers
        // it. The id as text is what the filter stores and what ItemFilterRules later looks up.
        if (isOffered && !(toSell && item->GetFlag(ItemFlag::NoSell))) names.push_back(toText(item->id));
    }
    return names;
}

static std::vector<std::string> materialsOf(MaterialType type) {
    std::vector<std::string> names;
    for (const MaterialTypeData* const row : Data::MaterialTypeTable()->GetAll()) {
        if (row->materialType == type) names.push_back(toText(row->id));
    }
    return names;
}

std::vector<std::string> ItemFilterOptionWidget::offeredValues() const {
    // A category bears the same name as its item kind or material type, so its text leads from one
    // enum to the other. The results of find are dereferenced unchecked and rely on that.
    const std::string name = toText(currentSelectCategory_);
    if (ItemFilter::isItemKind(currentSelectCategory_))
        return itemsOf(*ItemFilter::find<ItemKindType>(name), isSelling());
    if (ItemFilter::isMaterialType(currentSelectCategory_))
        return materialsOf(*ItemFilter::find<MaterialType>(name));
    // Consumable gets here as a list of values only when feeding; in a filter with depth it opens
    // a further page of categories instead.
    switch (currentSelectCategory_) {
        case CategoryType::Consumable:
            return namesOf(EnumUtil<ItemFilter::PetVehicleConsumableType>::GetValues());
        case CategoryType::Pet:
        case CategoryType::Vehicle:
            return namesOf(ItemFilterDatas::Instance().PetVehicleTypeList());
        case CategoryType::CostumeKindType:
            return namesOf(ItemFilterDatas::Instance().CostumeKindTypeList());
        default:
            return {};
    }
}

// The classes that players can have, in the order of the table.
static std::vector<EquipType> ClassEquipTypes() {
    std::vector<EquipType> classes;
    for (const ChrData* const hero : Data::ChrTable()->GetAllChrs(false)) {
        // Classes without a matching EquipType are skipped, so the filter has no value for them.
        if (const auto value = EquipChoice::valueOf(hero->classType)) classes.push_back(*value);
    }
    return classes;
}

static std::vector<EquipType> typesFromTo(EquipType first, EquipType last) {
    std::vector<EquipType> all;
    // Both ends are included, and each number between them becomes a value. The enumerators of a
    // range must therefore stay consecutive and in order.
    for (auto each = static_cast<int32_t>(first); each <= static_cast<int32_t>(last); ++each) {
        all.push_back(EquipType{each});
    }
    return all;
}

std::vector<ItemFilterOptionWidget::Group> ItemFilterOptionWidget::groups() const {
    using enum EquipType;
    // Built anew at each call. The grids and tabs belong to the widget; a group only points to
    // them.
    std::vector<Group> all{{rankGrid, tab_rankAllCheck, typesFromTo(C, Unidentified_RS)},
                           {classGrid, tab_classAllCheck, ClassEquipTypes()},
                           {optionSlotGrid, tab_optionSlotAllCheck, typesFromTo(Option_0, Option_4)}};
    // Without this group, isComplete asks for no strengthening either, in step with PageShow,
    // which hides strengthenGroup for the same filter.
    if (widgetType != WidgetType::AutoDestroy)
        all.push_back(
            {strengthenGrid, tab_strengthenAllCheck, typesFromTo(Strengthen_0_5, Strengthen_11_15)});
    return all;
}

// --- From page to page ---

static CategoryType parentOf(CategoryType category) {
    // Armor, for example, leads back to Equip, whose page lists it. Categories without a parent,
    // such as Pet, stay as they are.
    if (ItemFilter::isEquip(category)) return CategoryType::Equip;
    if (ItemFilter::isItemKind(category)) return CategoryType::Consumable;
    return ItemFilter::isMaterialType(category) ? CategoryType::Material : category;
}

void ItemFilterOptionWidget::AutoSetting() {
    // These three have just one category, so they skip the page of categories and reach their
    // values at depth 1.
    if (widgetType == WidgetType::CostumeSell) return openCategory(CategoryType::CostumeKindType);
    if (widgetType == WidgetType::PetSell) return openCategory(CategoryType::Pet);
    if (widgetType == WidgetType::VehicleSell) return openCategory(CategoryType::Vehicle);
    categoryDepth_ = 1;
    PageShow(Page::Category, true);
}

void ItemFilterOptionWidget::openCategory(CategoryType category) {
    currentSelectCategory_ = category;
    // Each opening starts from what is saved, so changes that were left without saving do not come
    // back.
    selectTypeDic_ = saveTypeDic_;
    ++categoryDepth_;
    // When selling from the inventory, Equip raises the depth from 1 to 2 and shows its
    // categories; Armor then raises it to 3 and shows values. A feeding filter reaches its values
    // at depth 2.
    if (hasDepth() && categoryDepth_ == 2) return PageShow(Page::Category, true);
    PageShow(ItemFilter::isEquip(category) ? Page::ItemType_2 : Page::ItemType, true);
}

void ItemFilterOptionWidget::leavePage(bool toMain) {
    const bool hasCategories = hasDepth() || isFeeding();
    // From the values of Armor at depth 3 this gives 2, the page of categories below Equip.
    // Filters without categories drop to 0 at once, and max keeps the depth from falling below 0.
    categoryDepth_ = hasCategories && !toMain ? std::max(0, categoryDepth_ - 1) : 0;
    // Must come before PageShow, as both the list of categories and the title are made from it.
    currentSelectCategory_ = parentOf(currentSelectCategory_);
    PageShow(categoryDepth_ == 0 ? Page::Main : Page::Category, true);
}

void ItemFilterOptionWidget::Back() {
    leavePage(!hasDepth());
}

void ItemFilterOptionWidget::Cancel() {
    selectTypeDic_ = saveTypeDic_;
    leavePage(false);
}

void ItemFilterOptionWidget::Complete() {
    // Has to run before leavePage, which replaces the category that is being checked. On refusal
    // the page stays open with the choice untouched.
    if (!isComplete()) {
        const bool destroys = widgetType == WidgetType::AutoDestroy;
        MessageWindow::ShowOk(destroys ? "itemfiltersavecheck_AD" : "itemfiltersavecheck");
        return;
    }
    saveTypeDic_ = selectTypeDic_;
    // Sorted after copying, so that the store and the summary on Main have the same order,
    // whatever order the player checked things in.
    saveTypeDic_.sort();
    saveTypeDic_.save(widgetType);
    leavePage(false);
}

void ItemFilterOptionWidget::AutoContain() {
    if (widgetType != WidgetType::AutoDestroy) {
        if (containAction) containAction();
        return;
    }
    // An empty choice passes isComplete, so Complete stores it without a message and draws the now
    // empty summary.
    selectTypeDic_ = {};
    Complete();
}

// Whether the choice can match anything: equipment needs at least one value of each group.
bool ItemFilterOptionWidget::isComplete() const {
    const auto* const values = selectTypeDic_.getCheckList(currentSelectCategory_);
    // Choosing nothing is allowed, as that is how a category is switched off. Only equipment that
    // is partly chosen is refused: a rank and a class without an option slot, for example, fail
    // below.
    if (!ItemFilter::isEquip(currentSelectCategory_) || !values || values->empty()) return true;
    const EquipChoice choice(values);
    return std::ranges::all_of(groups(), [&](const Group& group) {
        return std::ranges::any_of(group.values, [&](EquipType value) { return choice.has(value); });
    });
}

// --- Choosing ---

void ItemFilterOptionWidget::ItemCheckProcess(const std::string& value, bool isCheck) {
    // Touches only the working copy. The lists are not rebuilt here, just the tabs that stand for
    // all.
    selectTypeDic_.set(currentSelectCategory_, value, isCheck);
    showChecks();
}

// Selects all in the order in which they are offered, whatever was chosen before.
void ItemFilterOptionWidget::AllCheck(TabMenu& tab) {
    // The tab is toggled first, since its new state decides between everything and nothing.
    TabMenu::Toggle(tab);
    // Replaces the whole list of the category, so stored values that are no longer offered
    // disappear too. That works because this page shows all of the category.
    selectTypeDic_.categories[currentSelectCategory_] =
        tab.selected() ? offeredValues() : ItemFilter::Values();
    PageShow(currentPage_, false);
}

void ItemFilterOptionWidget::checkAll(TabMenu& tab, const std::vector<std::string>& values) {
    TabMenu::Toggle(tab);
    // The groups of equipment share one list under the category. Values are set one by one here,
    // because replacing the list would wipe the choices of the other groups.
    for (const std::string& each : values) selectTypeDic_.set(currentSelectCategory_, each, tab.selected());
    PageShow(currentPage_, false);
}

bool ItemFilterOptionWidget::hasAll(const std::vector<std::string>& values) const {
    const auto isChosen = [this](const std::string& each) {
        return selectTypeDic_.has(currentSelectCategory_, each);
    };
    // all_of is true for an empty list, so without the first test a page with nothing to choose
    // would show its tab as checked.
    return !values.empty() && std::ranges::all_of(values, isChosen);
}

void ItemFilterOptionWidget::showChecks() {
    if (currentPage_ == Page::ItemType) tab_allCheck->setSelected(hasAll(offeredValues()));
    if (currentPage_ != Page::ItemType_2) return;
    // The tab of a group lights up as soon as its last value is chosen by hand, and goes out when
    // one is taken away.
    for (const Group& each : groups()) each.all->setSelected(hasAll(namesOf(each.values)));
}

// --- What is shown ---

void ItemFilterOptionWidget::PageShow(Page page, bool isinitpos) {
    // Set first, because showTitle and showChecks go by currentPage_ and not by the parameter.
    currentPage_ = page;
    for (std::size_t i = 0; i < objPages.size(); ++i) {
        // The index is the number of the page, so objPages must be in the order of the enum.
        EngineHelper::setActive(objPages[i], i == static_cast<std::size_t>(page));
    }
    EngineHelper::setActive(strengthenGroup, widgetType != WidgetType::AutoDestroy);
    showTitle();
    std::vector<SmartGrid*> shown;
    switch (page) {
        case Page::Main:
            showMain();
            shown = {mainGrid};
            break;
        case Page::Category:
            showCategories();
            shown = {categoryGrid};
            break;
        case Page::ItemType:
            showValues(*itemTypeGrid, offeredValues());
            shown = {itemTypeGrid};
            break;
        case Page::ItemType_2:
            for (const Group& each : groups()) {
                showValues(*each.grid, namesOf(each.values));
                // The names are copied into the callback, since the groups exist only during this
                // loop and the tab is clicked later.
                each.all->callback = [this, names = namesOf(each.values)](TabMenu& tab) {
                    checkAll(tab, names);
                };
                shown.push_back(each.grid);
            }
    }
    showChecks();
    // A redraw after choosing all keeps the lists where the player has scrolled them; only a
    // change of page starts at the top.
    if (!isinitpos) return;
    for (SmartGrid* const each : shown) each->setPos(0);
}

void ItemFilterOptionWidget::showTitle() {
    std::string key = toText(currentPage_);
    const bool isGeneral = currentPage_ == Page::Main || currentPage_ == Page::Category;
    // At most one ending is added, as a filter that destroys never counts as selling. Main gives
    // "Main_AD" there, "Main_2" when selling and plain "Main" when feeding.
    if (isGeneral && widgetType == WidgetType::AutoDestroy) key += "_AD";
    if (currentPage_ == Page::Main && isSelling()) key += "_2";
    const auto category = ItemFilterOptionElement::labelOf(currentSelectCategory_);
    tmp_title->setText(textOf("ItemFilterPageTitle", key, {category}));
}

void ItemFilterOptionWidget::showMain() {
    std::vector<std::pair<CategoryType, std::string>> all;
    // Reads the saved filter and not the working copy, flattened to one cell for each value.
    for (const auto& [category, values] : saveTypeDic_.categories) {
        for (const std::string& each : values) all.emplace_back(category, each);
    }
    mainGrid->SetData<ItemFilterOptionElement>(
        all, [](const auto& each, ItemFilterOptionElement& cell) { cell.Set(each.first, each.second); });
    tmp_autoTake->setText(textOf("itemfilter", widgetType));
}

void ItemFilterOptionWidget::showCategories() {
    categoryGrid->SetData<ItemFilterOptionElement>(
        categories(), [this](CategoryType category, ItemFilterOptionElement& cell) {
            cell.SetCategory(category, [this, category] { openCategory(category); });
        });
}

void ItemFilterOptionWidget::showValues(SmartGrid& grid, const std::vector<std::string>& values) {
    grid.SetData<ItemFilterOptionElement>(
        values, [this](const std::string& value, ItemFilterOptionElement& cell) {
            // The cell gets its state when it is filled, so a change made from outside the cell
            // needs a new PageShow to be seen.
            cell.Set(currentSelectCategory_, value, selectTypeDic_.has(currentSelectCategory_, value),
                     [this, value](bool chosen) { ItemCheckProcess(value, chosen); });
        });
}

} // namespace game
