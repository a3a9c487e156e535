/*
 * Decides which buttons and tabs the window offers for an item or a material, and what is checked
 * when they are used. InvalidateItemBtns and InvalidateMaterialBtns set the controls anew from the
 * present state of the thing and the player. For each button, offer takes whether it is seen and
 * then its conditions; need pairs a condition with the toast that explains why it fails. So a
 * button that makes no sense for the thing is hidden, while one that is merely refused can stay
 * and tell the reason.
 */
#include "client/inventory/details/ItemDetailWindow.h"
#include "client/net/stores/IStore.h"
#include "client/ui/windows/Window.h"
#include "data/growth/IdentifyGradeCostTable.h"
#include "data/growth/ItemStrengthenTable.h"
#include "data/growth/ItemUpgradeTable.h"
#include "data/items/ApplyResult.h"
#include "data/items/ItemData.h"
#include "data/quests/ContentsUnlockTable.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"

// Which controls the window of a thing has, and what a click on them needs.
namespace game {

using EngineHelper::setActive;
using Content = ButtonHandler::ContentLockChecker;

static bool isOpen(ContentLockType lock) {
    return !ContentLocks::get().isLock(lock, false);
}

void ItemDetailWindow::InvalidateItemBtns(const ItemSchema& item) {
    const auto& upgrades = Data::LoadedTable<ItemUpgradeTable>();
    const bool waits = item.HasExpiration(), hidden = item.unidentified();
    const bool worn = mine().inventory.isEquiped(item.Id), isCostume = data_->isCostume();
    const bool isLocked = item.GetFlag(ItemFlag::Locked, false), broken = item.broken();
    // Neither waiting in the temporary bag nor unidentified: the base for most of the buttons
    // below.
    const bool able = !waits && !hidden;
    const auto isUnlocked = need(!isLocked, "item_locked"), isKnown = need(!hidden, "unidentified"),
               isWhole = need(!broken, "item_damaged");

    // A tooltip offers nothing to press, so the group and the tabs are off there.
    const bool offers = setActive(BtnsAll, !IsTooltip());
    setActive(BtnsEquip, !waits);
    setActive(BtnsCom, false);
    setActive(Btn_MoveToInventory, waits);
    setActive(Btn_Use, false);
    compareWithWorn(item);

    if (setActive(Tab_Lock, offers && item.Id != 0)) Tab_Lock->setSelected(isLocked);
    if (setActive(Tab_HideCostume, offers && item.Id != 0 && isCostume)) {
        Tab_HideCostume->setSelected(item.GetFlag(ItemFlag::HideCostume, false));
    }
    offerFix(offers && item.Id != 0 && !isCostume);

    const ApplyResult fits = data_->canApply(mine().raceType(), mine().level(), item.gotcha());
    // Equip and unequip exclude each other through worn, and an item that isn't able shows
    // neither. The toast key is built from the result, so each ApplyResult that can come back
    // needs a text under "equipitem.".
    offer(Btn_Equip, !worn && able, isKnown,
          need(fits == ApplyResult::Success, "equipitem." + EnumUtil<ApplyResult>::ToString(fits)));
    offer(Btn_UnEquip, worn && able);
    // A locked item keeps its button even while it waits, and isUnlocked then refuses the sale.
    offer(Btn_Sell, isLocked ? !hidden : able, isUnlocked, Content(ContentType::ItemSell),
          need(!worn, "sellitem.equipped"), need(!item.noSell(), "invalid_itemflag_nosell"));

    // A broken item loses this button and gets Btn_Restore below.
    offer(Btn_Strengthen, able && !broken && ItemUpgradeTable::CanStrengthen(*data_),
          Content(ContentType::ItemStrengthen), isUnlocked, isKnown, isWhole,
          need(!item.noStrengthen(), "nostrengthen"),
          need(item.strengthen != ItemStrengthenTable::MaxStrengthen, "itemstrengthen.maxstrengthen"));
    offer(Btn_Option, able && ItemUpgradeTable::CanAddOption(*data_), Content(ContentType::ItemOption),
          ButtonHandler::Checker(!data_->isCashAccessory(), Toast::Key("errormsgs", "nooption_cashacc")),
          isKnown, need(upgrades.getMaxOptionNum(item.optionSlotGrade) > 0, "addoption.lowgrade"), isWhole);
    // Unlike its neighbours it is hidden, not refused, while its content is locked. That the item
    // waits doesn't hide it.
    offer(Btn_Inherit, isOpen(ContentLockType::ItemInherit) && !hidden && !isCostume, isUnlocked, isKnown,
          need(!worn, "item_equiped"), need(!item.noInherit(), "noinherit"),
          need(item.strengthen != 0, "inherit.nostrengthen"), isWhole);
    offer(Btn_Restore, able && (broken || item.isDamaged()), Content(ContentType::ItemRestore));

    offerIdentification(Btn_IdentifyNormal, IdentifyCostCountNormal, false, hidden);
    offerIdentification(Btn_IdentifyHigh, IdentifyCostCountHigh, true, hidden);
    setActive(Btn_ShowIdentifyProbs, hidden);
    InvalidateExpiredAlert(item.periodEndTime);
}

void ItemDetailWindow::offerIdentification(Button* button, Label* cost, bool highclass, bool shown) {
    const auto& types = Data::LoadedTable<ItemUpgradeTable>().GetIdentifyCostType(highclass);
    const int32_t count = Data::LoadedTable<IdentifyGradeCostTable>().GetIdentifyCostCount(
        data_->rank, data_->grade, highclass);
    // The type is copied into the handler, which may run after this method has returned. The test
    // for empty is needed because front() on an empty list is undefined.
    const auto goToShop = [type = types.empty() ? ItemType::None : types.front()] {
        return ButtonHandler::OnGoToShop_Material(type);
    };
    offer(button, shown, Content(ContentType::Identify), need(shown, "identify.finished"),
          need(count > 0, highclass ? "identify.notsupported_high" : "identify.notsupported_normal"),
          ButtonHandler::Checker(types, count, goToShop));
    if (!setActive(cost, shown && count > 0)) return;
    int32_t owned = 0;
    // Any of the types can count towards the cost: 3 of one and 4 of another against a cost of 5
    // are shown as 7 of 5.
    for (const ItemType each : types) owned += mine().inventory.countMaterial(static_cast<int32_t>(each));
    GUIHelper::setRate(cost, owned, count);
}

void ItemDetailWindow::offerFix(bool shown) {
    // While fixing is locked the tab is hidden for items and materials alike.
    if (setActive(Tab_Fix, shown && isOpen(ContentLockType::ItemFix))) Tab_Fix->setSelected(row_->isFixed());
}

bool ItemDetailWindow::CheckSellBtnInteractable() const {
    // With the common buttons off there is nothing to refuse, so the answer is yes.
    if (!BtnsCom || !BtnsCom->activeSelf()) return true;
    if (material_) return !data_->GetFlag(ItemFlag::NoSell);
    const auto item = mine().findItem(item_->Id);
    // An item the player no longer has isn't refused here either.
    return !item || !item->noSell();
}

void ItemDetailWindow::InvalidateMaterialBtns(const MaterialSchema& material) {
    const bool waits = material.HasExpiration(), isBought = !data_->GetFlag(ItemFlag::NoSell);
    const int32_t level = mine().level();
    const bool offers = setActive(BtnsAll, !IsTooltip());
    setActive(BtnsEquip, false);
    // Has to be set before CheckSellBtnInteractable is called below, which looks at whether this
    // group is on.
    setActive(BtnsCom, !waits);
    setActive(Btn_MoveToInventory, waits);
    setActive(Tab_Lock, false);
    setActive(Tab_HideCostume, false);
    offerFix(offers && material.teamId != 0);

    const auto& contents = Data::LoadedTable<ContentsUnlockTable>();
    // Builds the condition for a daily limit. It passes for things of another kind, and for
    // fatigue potions when the allowance is 0, which here means no limit. A chaos dungeon ticket
    // is held to its remaining count even at 0. The allowance also goes into the toast.
    const auto leftToday = [&](ItemKindType kind, ContentType content, const char* toast) {
        const int32_t allowed = contents.GetDefaultTicket(content);
        const bool counts = data_->kindType == kind && (kind != ItemKindType::FatiguePotion || allowed > 0);
        return need(!counts || mine().GetTicketRemain(content, TimeUtil::getGameDay()) > 0, toast, {allowed});
    };
    offer(Btn_Use, data_->canUse(),
          need(data_->reqLvMin < 1 || level >= data_->reqLvMin, "useitem.reqlv", {data_->reqLvMin}),
          need(level <= data_->reqLvMax, "useitem.reqlvmax", {data_->reqLvMax}),
          leftToday(ItemKindType::TicketChaosDungeon, ContentType::Battle_ChaosDungeon,
                    "chaosdungeonlimit.itemuse"),
          leftToday(ItemKindType::FatiguePotion, ContentType::FatiguePotion, "fatiguepotionlimit.itemuse"));
    offer(Btn_Sell, !waits, need(isBought, "invalid_itemflag_nosell"));
    GUIHelper::SetInteractable(Btn_Sell2, need(CheckSellBtnInteractable(), "invalid_itemflag_nosell"));
    setActive(Btn_ShowOptionStoneRates, data_->kindType == ItemKindType::OptionStone);
    setActive(Btn_ShowChances, data_->kindType == ItemKindType::Box);
    setActive(Btn_CreateRune, data_->kindType == ItemKindType::RuneStone);
    InvalidateExpiredAlert(0);
}

} // namespace game
