/*
 * Fills the detail window from one row, which is either an item or a stack. Show derives row_,
 * item_, material_, data_ and bag_ from the param, and the methods that draw or check the window
 * work from these fields. DoInvalidate takes the item path or the material path; as the same
 * widgets serve both, each path also hides parts that the other may have left on. When the
 * inventory changes, closeWhenGone compares the bag in which the row lies now with the one noted
 * by Show.
 */
#include "client/inventory/details/ItemDetailWindow.h"

#include "client/hud/tutorials/TutorialMgr.h"
#include "client/inventory/details/ItemFacts.h"
#include "client/inventory/details/ItemTooltip.h"
#include "client/net/shortcuts/ShortcutSlotDataMgr.h"
#include "client/texts/FieldDescTool.h"
#include "client/texts/ItemDescTool.h"
#include "client/ui/drag/DragHandler.h"
#include "client/ui/windows/Window.h"
#include "core/log/Logger.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/DungeonData.h"
#include "data/field/spawns/SpawnInfoTable.h"
#include "data/growth/ItemUpgradeTable.h"
#include "data/items/ItemData.h"
#include "data/items/ItemSlotTypeUtil.h"
#include "data/quests/ContentsUnlockTable.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"

// What the window tells. Its controls are in ItemDetailControls.cpp, what they do in ItemDetailActions.cpp.
namespace game {

AUTHORED(ItemDetailWindow, WidgetWindow, icon, grade, tmp_name, tmp_type, tmp_level, tmp_equiplevel,
         availableClasses, efficiency, tmp_expiredAlert, durability, damaged, belong, unidentified,
         no_use_visible, changedAppearance, noSell, noTrade, noImprint, noStrengthen, noInherit, ability,
         option, getAbilityWidget, tmp_desc, optional(craftableGrid), optional(acquirable),
         optional(equipedInfo), CoverAbilityOptions, optional(Tab_Lock), optional(Tab_HideCostume),
         optional(Tab_Fix),
         within(BtnsAll,
                within(BtnsEquip, Btn_Equip, Btn_UnEquip, Btn_Sell, Btn_Strengthen, Btn_Restore, Btn_Option,
                       Btn_Inherit, IdentifyCostCountNormal, Btn_IdentifyNormal, IdentifyCostCountHigh,
                       Btn_IdentifyHigh, Btn_ShowIdentifyProbs),
                within(BtnsCom, Btn_Use, Btn_Sell2, Btn_ShowOptionStoneRates, Btn_ShowChances,
                       Btn_CreateRune),
                Btn_MoveToInventory),
         Btn_Close, optional(identifyEff), identifyEffDuration, showGrade)

using EngineHelper::setActive;

// showingInstance is shared by all windows of this class. A window can be deactivated from outside
// without a call of its Show, and then it may still be noted here, so it also has to be active to
// count.
ItemDetailWindow::Row ItemDetailWindow::selectedBelong() {
    return showingInstance && showingInstance->isActive() ? showingInstance->row_ : nullptr;
}

bool ItemDetailWindow::IsTooltip() const {
    return object()->getInParents<ItemTooltip>() != nullptr;
}

// --- Shown and hidden ---

// The next tap on a quick slot puts the thing there, if it can be; with null none.
static void pickForQuickSlots(const ItemData* data) {
    DragHandler::SetPickedDragging(data && data->isShortcutAble() ? data->GetIdNum() : 0);
}

// What decides in the end is data_, not the argument: without a param, or with a type that has no
// data, Show(true) clears the state and hides the window just as Show(false) does. The fields are
// filled before the base class shows the window, so that a refresh it may cause finds the new
// thing and not the last one.
void ItemDetailWindow::Show(bool show) {
    if (show && !GetSelected()) Logger::Error("ItemDetailWindow.Show but param is null");
    row_ = show ? GetSelected() : nullptr;
    item_ = std::dynamic_pointer_cast<ItemSchema>(row_);
    material_ = std::dynamic_pointer_cast<MaterialSchema>(row_);
    data_ = row_ ? Data::GetItemData(row_->itemType()) : nullptr;
    // Has to follow the casts above, because bagOf looks an item up in the warehouse through
    // item_.
    bag_ = data_ ? bagOf(row_) : Bag::None;
    setActive(identifyEff, false);
    if (data_) offerTutorials();
    pickForQuickSlots(data_);
    ShortcutSlotDataMgr::refreshSlotUI();
    showingInstance = data_ ? this : nullptr;
    WidgetWindow::Show(data_ != nullptr);
    // The window is used again for one thing after another, and without this the next would open
    // where the last was scrolled to.
    auto* const facts = data_ ? object()->getInTree<ScrollView>() : nullptr;
    if (facts) facts->setNormalizedPosition({0, 1});
}

void ItemDetailWindow::onEnable() {
    listen(Session::onModifiedInventory, [this] { closeWhenGone(); });
}
// Also covers a window that goes without Show(false); otherwise the next tap on a quick slot would
// still place the thing.
void ItemDetailWindow::onDisable() {
    DragHandler::SetPickedDragging(0);
}

// The first match counts: the temporary bag, then the warehouse, then the player's own things. The
// lists are searched for the very same row, so a copy of a waiting thing is not found there, while
// warehouse items are found by Id. As that Id comes from item_, the row has to be the one that the
// window shows.
ItemDetailWindow::Bag ItemDetailWindow::bagOf(const Row& row) const {
    const TeamInfo* const team = Session::getTeamInfo();
    if (!team) return Bag::None;
    const auto has = [&](const auto& list) { return std::ranges::find(list, row) != list.end(); };
    if (row->HasExpiration() && has(team->tempInventory.belongs)) return Bag::Waiting;
    if (has(team->warehouse.materials) || (item_ && team->findWarehouseItem(item_->Id))) return Bag::Stored;
    return team->hasBelong(*row) ? Bag::Own : Bag::None;
}

// A row that was in no bag when shown, such as one made up for a tooltip, stays open whatever
// happens to the inventory. For the rest any change of bag counts, not just a loss: a thing noted
// as Waiting that is now Own closes its details too.
void ItemDetailWindow::closeWhenGone() {
    // Closes the details of a thing that has left its bag. Strengthening may have destroyed it, and its
    // window has yet to tell so.
    if (row_ && bag_ != Bag::None && bagOf(row_) != bag_) DoClose(false);
}

void ItemDetailWindow::offerTutorials() {
    if (TutorialMgr::isShowTutorial()) TutorialMgr::changeParentObj(object());
    const auto strengthen = TutorialInfoType::Info_08_1, option = TutorialInfoType::Info_09_2;
    if (!TutorialMgr::judgeTutorialPassed(strengthen)) {
        // The tutorial may act when this window is already gone, hence the Ref that is tested
        // first.
        TutorialMgr::registerLinkAction(strengthen, 2, [self = Ref(this)] {
            if (self) self->OnStrengthen();
        });
    }
    if (TutorialMgr::judgeTutorialPassed(option)) return;
    // This tutorial is only prepared here. It is shown when it is triggered, and its link action
    // is registered after that, within the trigger.
    TutorialMgr::setTriggerTutorial(option, [self = Ref(this)] {
        if (!self) return;
        TutorialMgr::ShowTutorial(self->object(), option);
        TutorialMgr::registerLinkAction(option, 1, [self] {
            if (self) self->OnOption();
        });
    });
}

// --- What it tells ---

void ItemDetailWindow::DoInvalidate() {
    if (!data_) return;
    // 0 means that nothing is picked. For a thing that cannot go on a quick slot this sets 0 once
    // more, which does no harm.
    if (DragHandler::pickedData() == 0) pickForQuickSlots(data_); // another field has dropped it
    icon->clickable = false;
    tmp_type->setText(ItemDescTool::BuildType(data_->id));
    if (item_) {
        InvalidateItemDesc(*item_);
        InvalidateItemBtns(*item_);
    } else {
        // A row that is no item has to be a stack here, the only other type to which Show casts.
        InvalidateMaterialDesc();
        InvalidateMaterialBtns(*material_);
    }
}

void ItemDetailWindow::InvalidateItemDesc(const ItemSchema& item) {
    const RaceType raceType = mine().raceType();
    // Without the grade the icon gets just the type, not the row.
    showGrade ? icon->Set(item_, true) : icon->Set(data_->id, false);
    tmp_name->setText(ItemDescTool::BuildNameWithStrengthen(item));
    // setActive gives back whether the part is now shown, so the code here and below fills only
    // what can be seen.
    if (setActive(grade, showGrade && data_->grade != GradeType::None && !data_->isCostume())) {
        grade->Set(data_->grade, false);
    }
    if (setActive(durability, Data::LoadedTable<ItemUpgradeTable>().HasDurability(&item))) {
        durability->Set(item);
    }
    showMarks([&](ItemFlag flag) { return item.GetFlag(flag, false); });
    // These two must stay after showMarks, which sets the same marks from the bare flags: the
    // item's own answer replaces them.
    setActive(noTrade, item.noTrade());
    setActive(noInherit, item.noInherit());
    const bool onlySeen = ItemSlotTypeUtil::IsCostumeAppearanceSlotOnly(item.equipedSlot);
    setActive(no_use_visible, data_->isCostume() && onlySeen);
    for (const auto& cover : CoverAbilityOptions) {
        if (setActive(cover, data_->isCostume() && onlySeen)) cover->toLast();
    }
    ItemFacts::showLevels(tmp_level, tmp_equiplevel, *data_, item.gotcha());
    // Both bounds belong to the range: with 20 to 40, levels 20 and 40 are white and 41 is red. A
    // lottery item is white at any level. The colour is set in both cases because the label keeps
    // the one of the last item.
    const bool fits =
        item.gotcha() || (mine().level() >= data_->reqLvMin && mine().level() <= data_->reqLvMax);
    tmp_level->color = fits ? Color{1, 1, 1, 1} : Color{1, 0, 0, 1};
    ItemFacts::showEfficiency(efficiency, *data_, item.gotcha(), mine().level());
    availableClasses->Show(*data_);
    const std::string desc = ItemDescTool::BuildDesc(data_->id);
    if (setActive(tmp_desc, !desc.empty())) tmp_desc->setText(desc);
    setActive(getAbilityWidget, false);
    // SetItem runs first, as the argument, and its result decides whether the part is shown at
    // all.
    setActive(ability, ability->SetItem(mine().level(), item, raceType));
    if (setActive(option, item.hasOption())) option->Set(raceType, item);
    setActive(craftableGrid, false);
    if (setActive(acquirable, !item.gotcha())) acquirable->Set(data_->id);
}

void ItemDetailWindow::InvalidateMaterialDesc() {
    const RaceType raceType = mine().raceType();
    // Parts that only items fill. They would go on telling of the item that was shown before.
    for (Component* each :
         std::initializer_list<Component*>{durability, equipedInfo, efficiency, option, grade, tmp_level,
                                           tmp_equiplevel, availableClasses}) {
        setActive(each, false);
    }
    icon->Set(material_, -1, true);
    tmp_name->setText(ItemDescTool::BuildName(data_->id, true));
    // A stack is never marked as broken, bound or unidentified, even if its data has such a flag.
    // The other marks come from the data of its type, not from the stack.
    showMarks([&](ItemFlag flag) {
        const bool ofItems =
            flag == ItemFlag::Broken || flag == ItemFlag::Belong || flag == ItemFlag::Unidentified;
        return !ofItems && data_->GetFlag(flag);
    });
    setActive(no_use_visible, false);
    // Stacks have an ability part if they carry a skill; wedding rings get one even without.
    const bool works = data_->itemSkill > 0 || data_->kindType == ItemKindType::WeddingRing;
    if (setActive(ability, works)) ability->SetItem(data_->id, raceType);
    if (setActive(getAbilityWidget, data_->kindType == ItemKindType::OptionStone)) {
        getAbilityWidget->SetItem(data_->id, raceType);
    }
    const std::string desc = describeMaterial();
    if (setActive(tmp_desc, !desc.empty())) tmp_desc->setText(desc);
    if (craftableGrid) craftableGrid->Set(data_->id, [this](ItemType crafted) { onClickCraftable(crafted); });
    if (acquirable) acquirable->Set(data_->id);
}

// The description, and how often the thing can still be used today.
std::string ItemDetailWindow::describeMaterial() const {
    const std::string desc = ItemDescTool::BuildDesc(data_->id);
    const auto& contents = Data::LoadedTable<ContentsUnlockTable>();
    const auto today = [&](ContentType content, const auto& build) {
        return build(mine().GetTicketRemain(content, TimeUtil::getGameDay()),
                     contents.GetDefaultTicket(content));
    };
    if (data_->kindType == ItemKindType::FatiguePotion) {
        // With no daily tickets by default the whole text is empty, not just the line about today,
        // and the caller then hides the label.
        if (contents.GetDefaultTicket(ContentType::FatiguePotion) < 1) return {};
        return desc + "\n" + today(ContentType::FatiguePotion, ItemDescTool::BuildFatiguePotionRemainPerDay);
    }
    const ChaosDungeonData* const dungeon =
        Data::LoadedTable<FieldTable>().getChaosDungeonByItemType(data_->id);
    // A ticket gets the two extra lines, recommended level and what remains today, only if its
    // dungeon is known and has spawns. Otherwise the plain description stands.
    if (!dungeon) return desc;
    const auto spawns = Data::LoadedTable<SpawnInfoTable>().getListOfField(dungeon->id);
    if (spawns.empty()) return desc;
    return desc + "\n" + FieldDescTool::buildFieldDataRecommendLevelDesc(spawns) + "\n" +
           today(ContentType::Battle_ChaosDungeon, ItemDescTool::BuildTicketRemainPerDay);
}

void ItemDetailWindow::showMarks(const std::function<bool(ItemFlag flag)>& has) {
    const std::pair<SceneObject*, ItemFlag> marks[] = {{damaged, ItemFlag::Broken},
                                                       {belong, ItemFlag::Belong},
                                                       {unidentified, ItemFlag::Unidentified},
                                                       {noSell, ItemFlag::NoSell},
                                                       {noTrade, ItemFlag::NoTrade},
                                                       {noImprint, ItemFlag::NoImprint},
                                                       {noStrengthen, ItemFlag::NoStrengthen},
                                                       {noInherit, ItemFlag::NoInherit}};
    // Each mark is set either way, so none is left from the thing shown before.
    for (const auto& [mark, flag] : marks) setActive(mark, has(flag));
    setActive(changedAppearance, false);
}

// Shows how long the thing still waits in the temporary bag or, if it is rented, belongs to the player.
void ItemDetailWindow::InvalidateExpiredAlert(uint32_t periodEndTime) {
    // The expiry of the row goes before the end of the rent: if both are there, the row's time is
    // shown. A periodEndTime of 0 means that there is no rent, and if the row does not expire
    // either, the label is hidden.
    const bool waits = row_->HasExpiration();
    if (!setActive(tmp_expiredAlert, waits || periodEndTime != 0)) return;
    UITimeUpdater::SetItemExpireTime(tmp_expiredAlert, waits ? row_->ExpirationTime() : periodEndTime, !waits,
                                     false, "-");
}

void ItemDetailWindow::compareWithWorn(const ItemSchema& item) {
    const Inventory& bag = mine().inventory;
    // There is nothing to compare for an item that is itself worn or for a costume. Otherwise the
    // slot comes from the item's data; if it is empty, worn is null and the comparison is hidden.
    const auto worn = bag.isEquiped(item.Id) || data_->isCostume() ? nullptr : bag.getEquipItem(data_->slot);
    if (setActive(equipedInfo, worn != nullptr)) {
        equipedInfo->Set(mine().level(), worn, mine().raceType());
    }
}

} // namespace game
