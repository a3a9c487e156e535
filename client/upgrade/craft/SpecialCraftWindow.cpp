/*
 * Lets the player pick a recipe and an item to put into it, checks that all it takes is there, and
 * sends the craft. The choices live in filterGridData_, selected_ and selectedItemId_: the
 * handlers change these and call Invalidate, and DoInvalidate redraws from them. The prepare
 * button opens resultWindow, whose confirmation comes back to OnSpecialCraft, and the reply is
 * handed to that window again.
 */
#include "client/upgrade/craft/SpecialCraftWindow.h"

#include <algorithm>

#include "client/net/stores/ContentsUnlockStore.h"
#include "client/texts/ItemDescTool.h"
#include "client/ui/windows/Window.h"
#include "client/upgrade/craft/SpecialCraftCells.h"
#include "data/characters/ChrData.h"
#include "data/craft/SpecialCraftTable.h"
#include "data/items/ItemData.h"
#include "data/quests/ContentType.h"
#include "messages/craft/CraftItem.h"
#include "state/craft/Crafting.h"
#include "state/craft/SpecialCrafting.h"

namespace game {

AUTHORED(SpecialCraftWindow, WidgetWindow, rows<SpecialCraftDataWidget>(craftGrid), selectTabs,
         within(objFilter, rows<ItemCraftFilterElement>(filterGrid)), optional(objExitFilter),
         optional(Btn_Filter), craftItem, tmp_resultName, craftresItem, tmp_resName,
         rows<SpecialSelectItemWidget>(selectItemGrid), rows<SpecialCraftResWidget>(resourceGrid),
         priceWidget, Btn_CraftPrepare, tmp_desc, body_resrank, body_resstr, body_restier, body_resslot,
         body_resultprob, body_resultstr, body_resulttier, body_resultslot, optional(resultWindow))

void SpecialCraftWindow::onCreate() {
    onClick(Btn_CraftPrepare, [this] { OnSpecialCraftPrepare(); });
    bindFilter(Btn_Filter, objFilter, objExitFilter, [this] { applyFilter(); });
    if (selectTabs) selectTabs->callback = [this](TabMenu& tab) { onSelecttab(tab); };
    if (resultWindow) resultWindow->OnSpecialCraft = [this] { OnSpecialCraft(); };
    // The grid consults isEmpty of this window, which is true only when a recipe is chosen and no
    // fitting item is held, not merely because nothing is chosen yet.
    selectItemGrid->SetEmptyChecker(this);
}

void SpecialCraftWindow::Show(bool show) {
    if (show) {
        EngineHelper::setActive(resultWindow, false);
        EngineHelper::setActive(objFilter, false);
        selected_ = nullptr;
        selectedItemId_ = 0;
        // Made at the first opening and then kept. It has to exist before
        // refreshSpecialCraftDatas, because SubFilter uses it without a check.
        if (!filterGridData_) {
            filterGridData_ = std::make_shared<FilterGridData>(filterGrid);
            filterGrid->SetData(filterGridData_, true);
        }
        refreshSpecialCraftDatas();
    }
    // Comes last, so that the choices are cleared and the recipes listed by the time the base
    // class shows the window.
    WidgetWindow::Show(show);
}

void SpecialCraftWindow::DoInvalidate() {
    refreshSpecialCraftResDatas();
    filterGrid->Refresh(true);
    // Redraws the rows that the grid already has. When the filter changes,
    // refreshSpecialCraftDatas has to run first, as applyFilter does, or the old recipes would
    // stay.
    craftGrid->Refresh(true);
    RefreshSelectItemGrid();
    WidgetWindow::DoInvalidate();
}

// --- Recipes ---

void SpecialCraftWindow::onSelecttab(TabMenu& tab) {
    // The tab works as a switch: a second tap turns it off and resets the filter. The filter is
    // also reset when there is no team or no character row to take a class from.
    tab.setSelected(!tab.selected());
    const ChrData* const row = Session::getTeamInfo() ? mine().chrData() : nullptr;
    if (tab.selected() && row) {
        filterGridData_->SelectType(row->classType);
    } else {
        filterGridData_->InitFilter();
    }
    applyFilter();
}

void SpecialCraftWindow::applyFilter() {
    // The chosen recipe may not pass the new filter, so it is dropped. selectedItemId_ may stay,
    // since it has no effect without a recipe and picking one sets it to 0.
    selected_ = nullptr;
    refreshSpecialCraftDatas();
    Invalidate();
}

void SpecialCraftWindow::refreshSpecialCraftDatas() {
    // A list of its own, because SubFilter erases from it.
    std::vector<const SpecialCraftData*> recipes = Data::LoadedTable<SpecialCraftTable>().GetList();
    SubFilter(recipes);
    craftGrid->SetData2<SpecialCraftDataWidget>(
        recipes, [this](const SpecialCraftData* recipe, SpecialCraftDataWidget& row, bool force) {
            // selected_ is compared when the row is drawn, not when the list is made, so a refresh
            // is enough to move the mark.
            row.Set(recipe, recipe == selected_, force);
            row.callback = [this](const SpecialCraftData* tapped) { OnSpecialCraftSelected(tapped); };
        });
}

void SpecialCraftWindow::SubFilter(std::vector<const SpecialCraftData*>& recipes) const {
    std::erase_if(recipes, [this](const SpecialCraftData* recipe) {
        return !filterGridData_->letsThrough(Data::GetItemData(recipe->resultItemType));
    });
}

void SpecialCraftWindow::OnSpecialCraftSelected(const SpecialCraftData* recipe) {
    selected_ = recipe;
    // The item was chosen for the former recipe and may be of a type that this one doesn't take.
    selectedItemId_ = 0;
    Invalidate();
}

// --- The item that it takes ---

std::shared_ptr<ItemSchema> SpecialCraftWindow::chosenItem() const {
    // Looked up by id at each call instead of keeping a pointer, so an item that has left the team
    // gives null here.
    return Session::getTeamInfo() ? mine().findItem(selectedItemId_) : nullptr;
}

std::vector<std::shared_ptr<ItemSchema>> SpecialCraftWindow::candidates() const {
    if (!selected_ || !Session::getTeamInfo()) return {};
    // Only the type is compared. Items that fall short of the recipe's demands are listed too, and
    // isEnoughResItem turns them down once they are chosen.
    const auto isWanted = [type = static_cast<int32_t>(selected_->resItemId)](const ItemSchema& item) {
        return item.type == type;
    };
    return mine().inventory.FindAllItems(isWanted, false);
}

void SpecialCraftWindow::RefreshSelectItemGrid() {
    selectItemGrid->SetData2<SpecialSelectItemWidget>(
        candidates(), [this](const std::shared_ptr<ItemSchema>& item, SpecialSelectItemWidget& cell, bool) {
            cell.Set(item->Id, item->Id == selectedItemId_);
            cell.onClickCurItem = [this](uint64_t id) { OnClickSelectItem(id); };
        });
}
void SpecialCraftWindow::OnClickSelectItem(uint64_t id) {
    selectedItemId_ = id;
    Invalidate();
}

bool SpecialCraftWindow::isEnoughResMat() const {
    return selected_ && Session::getTeamInfo() &&
           Crafting::has(mine(), Crafting::needed(selected_->resMaterials));
}
bool SpecialCraftWindow::isEnoughResItem() const {
    const auto item = chosenItem();
    // No chosen item counts as not good enough, which keeps the prepare button's check failing
    // until one is picked.
    return selected_ && item && SpecialCrafting{*selected_}.isGoodEnough(*item);
}

// --- What it takes and makes ---

static void showItem(ItemIconWidget* icon, Label* name, ItemType type) {
    // None stands for no choice: name and icon are both emptied, so that nothing of the former
    // recipe remains.
    GUIHelper::setText(name, type == ItemType::None ? "" : ItemDescTool::BuildName(type, true));
    if (!icon) return;
    if (type == ItemType::None) {
        icon->Clear(ItemIconWidget::State::Empty1);
    } else {
        icon->Set(type, true);
    }
}

void SpecialCraftWindow::refreshSpecialCraftResDatas() {
    using Checker = ButtonHandler::Checker;
    showItem(craftItem, tmp_resultName, selected_ ? selected_->resultItemType : ItemType::None);
    showItem(craftresItem, tmp_resName, selected_ ? selected_->resItemId : ItemType::None);
    const PriceInfo price =
        selected_ ? PriceInfo(selected_->priceType, selected_->price) : PriceInfo(RewardType::Gold, 0);
    priceWidget->Set(price, 1);
    resourceGrid->SetData2<SpecialCraftResWidget>(
        selected_ ? selected_->resMaterials : std::vector<SpecialCraftMaterial>(),
        [](const SpecialCraftMaterial& each, SpecialCraftResWidget& row, bool) { row.Set(each); });
    // The conditions go from the recipe over materials and item to the price, each with its own
    // message. Without a recipe the first three all fail, because isEnoughResMat and
    // isEnoughResItem test selected_ as well.
    GUIHelper::SetInteractable(
        Btn_CraftPrepare, Checker(selected_ != nullptr, Toast::Key("specialcraftitem.notselect")),
        Checker(isEnoughResMat(), Toast::Key("craftitem.needmaterials")),
        Checker(isEnoughResItem(), Toast::Key("specialcraftitem.needresitem")),
        Checker(price.type, price.point, Toast::Key("InsufficientPoint"), ButtonHandler::OnGoToShop_Gold));
    refreshSubBodyResItem();
}

void SpecialCraftWindow::refreshSubBodyResItem() {
    const std::string none = "--";
    std::string rank = none, str = none, tier = none, slots = none, chance = none;
    std::string newStr = none, newTier = none, newSlots = none;
    bool inherits = false;
    if (selected_) {
        const ItemData* const needed = Data::GetItemData(selected_->resItemId);
        rank = needed ? ItemDescTool::BuildGradeName(needed->grade) : none;
        str = toText(selected_->reqMin_strengthen);
        tier = toText(selected_->reqMin_tier);
        slots = toText(selected_->reqMin_slot);
        // successProb is a fraction: 0.25 is shown as 25, and anything above 1 is held at 100.
        chance = toText(std::min(selected_->successProb * 100, 100.0f));
        inherits = selected_->inheritOptions;
    }
    // The right-hand values depend on the item itself, so they stay at "--" until one is chosen.
    if (const auto item = chosenItem(); selected_ && item) {
        const auto result = selected_->GetResultValue(*item);
        const int32_t slot = result.optionSlotGrade;
        newStr = toText(result.strengthen);
        newTier = toText(result.tier);
        // The grade counts from 0 while the text counts slots: grade 2 is shown as 3. A grade out
        // of range, such as -1, gives 0.
        newSlots = toText(slot >= 0 && slot < ItemSchema::MaxTotalSlotCount ? slot + 1 : 0);
        // Once there is an item, its own result decides the wording instead of the recipe's flag.
        inherits = result.inheritOptions;
    }
    GUIHelper::setText(tmp_desc, textOf("SpecialCraftWindow",
                                        inherits ? "outputmsg.desc_inheritoptions" : "outputmsg.desc"));
    // The pairs refer to the strings above without copying them, so this table must not outlive
    // the method.
    const std::pair<Label*, const std::string&> values[] = {
        {body_resrank, rank},       {body_resstr, str},         {body_restier, tier},
        {body_resslot, slots},      {body_resultprob, chance},  {body_resultstr, newStr},
        {body_resulttier, newTier}, {body_resultslot, newSlots}};
    for (const auto& [label, value] : values) GUIHelper::setFormat(label, value);
}

// --- Making it ---

bool SpecialCraftWindow::isClosed() const {
    // A missing recipe counts as closed. OnSpecialCraft relies on this when it reads selected_
    // without a test of its own.
    return !selected_ || ContentLocks::get().isLock(ContentLockType::SpecialCraft, true) ||
           !ContentLocks::mayEnter(ContentType::SpecialCraft);
}

void SpecialCraftWindow::OnSpecialCraftPrepare() {
    if (!isClosed() && resultWindow) resultWindow->prepareSpecialCraft({selectedItemId_});
}

void SpecialCraftWindow::OnSpecialCraft() {
    // Asked again although the preparation has asked already, since the recipe or the locks may
    // have changed while the confirmation was open.
    if (isClosed()) return;
    NetMsg::SpecialCraftItem request;
    request.craftId = selected_->craftId;
    request.resItemUIds = {selectedItemId_};
    ask(this, request, [this](const NetMsg::SpecialCraftItem::Result& result) {
        if (resultWindow) resultWindow->resultSpecialCraft(*result.resultUids);
        // What the character holds may have changed, so everything is drawn anew. selectedItemId_
        // is kept; if that item is gone, chosenItem gives null and the button's item check fails.
        refreshSpecialCraftDatas();
        Invalidate();
    });
}

} // namespace game
