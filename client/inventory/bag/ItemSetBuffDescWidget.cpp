/*
 * Fills a panel that lists the steps of one kind of set bonus and marks the step the character has
 * reached. A change of tab only invalidates the panel. DoInvalidate then works everything out
 * again from the player's character: Set looks up the reached levels, titles the tabs, collects
 * and sorts the steps of the chosen kind and gives them to the grid, which has SetItemListItem
 * fill each row.
 */
#include "client/inventory/bag/ItemSetBuffDescWidget.h"

#include <algorithm>

#include "client/ui/windows/Window.h"
#include "client/widgets/AbilityElementWidget.h"
#include "records/units/MonsterInfo.h"

namespace game {

AUTHORED(ItemSetBuffDescWidget, WidgetBase, Btn_Close, rows<SetItemListItem>(grid_setitem),
         strengthenEffectTab, gradeEffectTab, tierEffectTab, cashaccstrEffectTab, strengthen_icons,
         grade_icons, tier_icons, cashaccstr_icons)
AUTHORED(SetItemListItem, WidgetBase, tmp_desc, optional(selectedObj), cardImg, enabledColor, disabledColor,
         strengthen_icon, grade_icon, tier_icon, cashaccstr_icon, rows<AbilityElementWidget>(abilityGrid))

using Kind = ItemSetBuffData::Type;

static std::string setText(const char* key, const FormatArg& level) {
    return textOf("ItemSetBuff", key, {level});
}

// --- The tabs ---

void ItemSetBuffDescWidget::onCreate() {
    onClick(Btn_Close, [this] { Close(); });
    tabs_.init({strengthenEffectTab, gradeEffectTab, tierEffectTab, cashaccstrEffectTab});
    tabs_.OnTabChanged = [this](TabMenu&) { Invalidate(); };
    tabs_.setSelected(gradeEffectTab);
}

// While the group has no selection this falls back to the strengthen tab, so that DoInvalidate has
// a tab to pass to Set.
TabMenu* ItemSetBuffDescWidget::current_tab() const {
    TabMenu* const selected = tabs_.selected();
    return selected ? selected : strengthenEffectTab.get();
}

void ItemSetBuffDescWidget::showTitles(const ItemSetBuffTable::FindBuffResult& result) {
    strengthenEffectTab->setText(setText("strengthen_effect", result.strengthen));
    gradeEffectTab->setText(setText("grade_effect", toText(result.grade)));
    // The tier's name goes into the sentence before the tags are removed, so tags from the name
    // are dropped along with those of the sentence.
    tierEffectTab->setText(
        GUIHelper::RemoveTagOfText(setText("tier_effect", textOf("itemtiers", result.tier))));
    cashaccstrEffectTab->setText(setText("cashaccstr_effect", result.cashaccstr));
}

// Grade is the fallthrough: a tab that matches none of the three tests is treated as the grade
// tab. The icons are pointers into this widget's own lists, so a Family must not outlive the
// widget.
ItemSetBuffDescWidget::Family ItemSetBuffDescWidget::familyOf(
    const TabMenu* tab, const ItemSetBuffTable::FindBuffResult& result) const {
    if (tab == strengthenEffectTab) return {Kind::Strengthen, result.strengthen, &strengthen_icons};
    if (tab == tierEffectTab) return {Kind::Tier, result.tier, &tier_icons};
    if (tab == cashaccstrEffectTab) return {Kind::CashAcc, result.cashaccstr, &cashaccstr_icons};
    return {Kind::Grade, static_cast<int32_t>(result.grade), &grade_icons};
}

// --- The steps ---

void ItemSetBuffDescWidget::DoInvalidate() {
    Set(*mine().CreateHero(), current_tab());
}

void ItemSetBuffDescWidget::Set(const MonsterInfo& monsterInfo, TabMenu* selectedTab) {
    const auto& table = Data::LoadedTable<ItemSetBuffTable>();
    const auto result = table.FindSetBuff(*monsterInfo.data(), *monsterInfo.items);
    tabs_.setSelected(selectedTab);
    // Only these two tabs depend on the table having steps of their kind; the strengthen and grade
    // tabs stay as they are.
    EngineHelper::setActive(tierEffectTab, table.HasSetBuff(Kind::Tier));
    EngineHelper::setActive(cashaccstrEffectTab, table.HasSetBuff(Kind::CashAcc));
    showTitles(result);
    const Family family = familyOf(selectedTab, result);
    std::vector<const ItemSetBuffData*> steps;
    for (const ItemSetBuffData* const each : table.GetAll()) {
        // The sort below reads the first buff of each step, so a step with no buffs must be kept
        // out here.
        if (each->type == family.type && !each->buffs->empty()) steps.push_back(each);
    }
    // The order follows the amount of the first buff, not the key: amounts 30, 10, 20 are listed
    // as 10, 20, 30. Steps with equal amounts keep the order of the table.
    std::ranges::stable_sort(steps, {}, [](const auto* each) { return each->buffs->front().amount.val; });
    // The race is copied and the family holds no reference to the character, so filling rows does
    // not need monsterInfo to live on.
    grid_setitem->SetData<SetItemListItem>(
        steps, [family, race = monsterInfo.raceType](const ItemSetBuffData* step, SetItemListItem& row) {
            row.Set(step->key == family.reached, race, *step, *family.icons);
        });
    // The reached level is taken as a place counted from 1: level 3 scrolls to index 2.
    grid_setitem->setPos(family.reached - 1);
}

void SetItemListItem::Set(bool isSelected, const RaceType& raceType, const ItemSetBuffData& buffData,
                          const std::vector<Ref<Texture>>& icons) {
    abilityGrid->SetData<AbilityElementWidget>(
        *buffData.buffs, [race = raceType](const SkillBuffUnit& unit, AbilityElementWidget& line) {
            line.Set(race, unit.abilityType, unit.amount);
        });
    showIcon(buffData, icons);
    const int32_t key = buffData.key;
    switch (buffData.type) {
        case Kind::Strengthen:
            tmp_desc->setText(setText("strengthen_desc", key));
            break;
        case Kind::Grade:
            tmp_desc->setText(setText("grade_desc", toText(GradeType{key})));
            break;
        case Kind::Tier:
            tmp_desc->setText(setText("tier_desc", GUIHelper::getTierString(key)));
            break;
        case Kind::CashAcc:
            tmp_desc->setText(setText("cashaccstr_desc", key));
            break;
        case Kind::None:
            break;
    }
    EngineHelper::setActive(selectedObj, isSelected);
    cardImg->color = isSelected ? enabledColor : disabledColor;
}

void SetItemListItem::showIcon(const ItemSetBuffData& buffData, const std::vector<Ref<Texture>>& icons) {
    const std::pair<Kind, Image*> all[] = {{Kind::Strengthen, strengthen_icon},
                                           {Kind::Grade, grade_icon},
                                           {Kind::Tier, tier_icon},
                                           {Kind::CashAcc, cashaccstr_icon}};
    const auto level = static_cast<std::size_t>(buffData.key);
    for (const auto& [type, image] : all) {
        // Only the image of the step's own kind is switched on, and only that one gets a picture.
        // With three pictures, keys 0 to 2 find one and key 3 leaves the image as it was. A
        // negative key becomes a huge unsigned number and fails the same test.
        if (EngineHelper::setActive(image, type == buffData.type) && level < icons.size()) {
            image->picture = icons[level].get();
        }
    }
}

} // namespace game
