/*
 * Shows an equipment entry beside what the player wears in the same slot. The tabs choose a form,
 * a grade, a tier and a strengthening level; each choice is kept in a member or a tab and followed
 * by Invalidate. DoInvalidate then resolves them in order: the form gives the item, the item gives
 * its grades, and the chosen grade with tier and level makes up the item whose abilities are
 * shown.
 */
#include <algorithm>

#include "client/collections/encyclopedia/EncyclopediaDetailWidgets.h"
#include "client/collections/encyclopedia/EncyclopediaWindow.h"
#include "client/inventory/details/ItemAbilityWidget.h"
#include "client/inventory/icons/ItemGradeWidget.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/texts/ItemDescTool.h"
#include "client/ui/tabs/ItemTabs.h"
#include "client/ui/tabs/TabMenuGroupWidget.h"
#include "client/ui/windows/Window.h"
#include "data/encyclopedia/EncyclopediaEquipTable.h"
#include "data/growth/ItemStrengthenTable.h"
#include "data/growth/ItemTierTable.h"
#include "data/items/ApplyResult.h"
#include "data/items/ItemData.h"
#include "records/team/items/ItemSchema.h"

namespace game {

AUTHORED(EncyclopediaDetailWidget_Equip, EncyclopediaDetailBaseWidget, ability_cur, ability_equiped, icon,
         title, equipedItem, noEquipedItem, rows<ItemGradeWidget>(gradeGrid), Tab_Normal, Tab_Crafted,
         Tab_NoLimited, strBtns, tierBtns, reqLv, Btn_Acquire)

using EngineHelper::setActive;

void EncyclopediaDetailWidget_Equip::onCreate() {
    onClick(Btn_Acquire, [this] { OnAcquireClicked(); });
    specialTabs_.init({Tab_Normal, Tab_Crafted, Tab_NoLimited});
    // Set before OnTabChanged is assigned, so it does not ask for a refresh.
    specialTabs_.setSelected(Tab_Normal);
    specialTabs_.OnTabChanged = [this](TabMenu&) { Invalidate(); };

    std::vector<std::shared_ptr<TabDataTier>> tiers;
    // The limit is included: a MaxTier of 4 would make five tabs, 0 to 4. The strengthening levels
    // below work the same way.
    for (int32_t i = 0; i <= ItemTierTable::MaxTier; ++i) tiers.push_back(std::make_shared<TabDataTier>(i));
    const auto tierChanged = [this](const std::shared_ptr<TabDataTier>& tab) {
        selectedTier_ = tab->tier;
        Invalidate();
    };
    tierBtns->init<TabDataTier>(tierChanged, 0, tiers);

    std::vector<std::shared_ptr<TabDataStrengthen>> levels;
    for (int32_t i = 0; i <= ItemStrengthenTable::MaxStrengthen; ++i)
        levels.push_back(std::make_shared<TabDataStrengthen>(i));
    const auto levelChanged = [this](const std::shared_ptr<TabDataStrengthen>& tab) {
        selectedStrengthen_ = tab->strengthen;
        Invalidate();
    };
    strBtns->init<TabDataStrengthen>(levelChanged, 0, levels);
}

void EncyclopediaDetailWidget_Equip::DoInvalidate() {
    const auto* const entry = dataAs<EncyclopediaEquipData>();
    if (!entry) return;
    title->setText(ItemDescTool::BuildName(entry->id));
    // Must precede GetItemData, as it may move the selection away from a form that this entry
    // lacks. The name and the worn item come before the row is looked up, so they are shown even
    // without one.
    InvalidateSpecialTab(*entry);
    showWorn(*entry);
    const ItemData* const item = GetItemData(*entry);
    if (!item) return;
    icon->Set(item->id, true);
    if (setActive(reqLv, item->NeedReqLvText())) {
        // Any result other than Success counts as not met and turns the text red.
        const bool isMet = item->canAbleLevel(mine().level()) == ApplyResult::Success;
        reqLv->setText(item->buildReqLvText());
        reqLv->color = isMet ? Color{1, 1, 1, 1} : Color{1, 0, 0, 1};
    }
    // Leaves subGradeSelectedData_ set, which the lines below use without a check.
    chooseGrades(*item);
    showGrades();
    ItemSchemaBase shown;
    // The abilities are those of the chosen grade, while the icon above stays that of the form.
    // Nothing here is an item the player owns; it is put together for display.
    shown.type = subGradeSelectedData_->GetIdNum();
    shown.strengthen = static_cast<uint8_t>(selectedStrengthen_);
    shown.tier = static_cast<uint8_t>(selectedTier_);
    ability_cur->SetItem(mine().level(), shown, mine().raceType());
}

// --- Its forms ---

void EncyclopediaDetailWidget_Equip::InvalidateSpecialTab(const EncyclopediaEquipData& entry) {
    const auto offerForm = [this](TabMenu& tab, ItemType form) {
        const bool isThere = form != ItemType::None;
        // The widget lives on from entry to entry, so the selected form may be missing from the
        // new one. The selection falls back to the normal form before the tab is hidden.
        if (!isThere && tab.selected()) specialTabs_.setSelected(Tab_Normal);
        setActive(&tab, isThere);
    };
    offerForm(*Tab_Crafted, entry.craftedId);
    offerForm(*Tab_NoLimited, entry.noLimitedId);
    // With no other form there is nothing to choose, so the normal tab is hidden although it stays
    // selected.
    setActive(Tab_Normal, entry.craftedId != ItemType::None || entry.noLimitedId != ItemType::None);
}

const ItemData* EncyclopediaDetailWidget_Equip::GetItemData(const EncyclopediaEquipData& entry) const {
    if (Tab_Crafted->selected()) return entry.crafted();
    return Tab_NoLimited->selected() ? entry.nolimited() : entry.data();
}

// --- Its grades ---

void EncyclopediaDetailWidget_Equip::chooseGrades(const ItemData& item) {
    // Compared by address, because every refresh comes through here, including the one that
    // follows a choice of grade. Without this return that choice would fall back to the lowest
    // grade at once.
    if (&item == subGradeCraftData_) return;
    subGradeCraftData_ = &item;
    subGradeDatas_ = item.subGrades; // a copy: the table keeps its order
    // An item without grades stands as its own single one, so front() below has an element.
    if (subGradeDatas_.empty()) subGradeDatas_ = {&item};
    // Lowest grade first, and that one is preselected. Grades 3, 1, 2 become 1, 2, 3 and start at
    // 1; equal grades keep the table's order.
    std::ranges::stable_sort(subGradeDatas_, {}, &ItemData::grade);
    subGradeSelectedData_ = subGradeDatas_.front();
}

void EncyclopediaDetailWidget_Equip::showGrades() {
    gradeGrid->SetData<ItemGradeWidget>(subGradeDatas_, [this](const ItemData* each, ItemGradeWidget& cell) {
        cell.Set(each->grade, false);
        setActive(cell.selected, each == subGradeSelectedData_);
        cell.SetCallback([this](GradeType grade) { OnSubGradeSelected(grade); });
    });
}

void EncyclopediaDetailWidget_Equip::OnSubGradeSelected(GradeType grade) {
    // The cell reports just a grade, so the item is looked up again. Should two share a grade, the
    // first in the sorted list is taken.
    const auto found = std::ranges::find(subGradeDatas_, grade, &ItemData::grade);
    if (found != subGradeDatas_.end()) subGradeSelectedData_ = *found;
    Invalidate();
}

// --- What he wears there, and where to get this one ---

void EncyclopediaDetailWidget_Equip::showWorn(const EncyclopediaEquipData& entry) {
    // Goes by the entry's slot, so the comparison stays the same whichever form or grade is
    // chosen.
    const auto worn = mine().inventory.getEquipItem(entry.slot);
    setActive(equipedItem, worn != nullptr);
    setActive(ability_equiped, worn != nullptr);
    setActive(noEquipedItem, !worn);
    if (!worn) return;
    equipedItem->setText(ItemDescTool::BuildNameWithStrengthen(*worn));
    ability_equiped->SetItem(mine().level(), *worn, mine().raceType());
}

void EncyclopediaDetailWidget_Equip::OnAcquireClicked() {
    auto* const window = object()->getInParents<EncyclopediaWindow>();
    // Asks for the chosen grade, not for the entry. There is none until an entry with a row has
    // been shown.
    if (window && subGradeSelectedData_) window->ShowAcquirablesItem(subGradeSelectedData_->id);
}

} // namespace game
