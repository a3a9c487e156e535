/*
 * Restores an item's durability, either with one of two stones or by using up other items. Show
 * takes the item and settles which of the two tabs may be used; DoInvalidate then fills the panel
 * of the selected tab and sets its button. The choice of items is kept in selectGrid, which gets
 * its list and its dark cells from this window, and the total is worked out from that choice
 * whenever it is needed. Each way sends its own request, and both replies end in playEff.
 */
#include "client/upgrade/restoration/ItemRestoreWindow.h"

#include "client/app/storage/ClientSaveData.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "client/inventory/selling/SellHelper.h"
#include "client/texts/ItemDescTool.h"
#include "client/ui/helpers/UIUtil.h"
#include "client/ui/routines/GlobalRoutine.h"
#include "client/ui/windows/Window.h"
#include "data/growth/ItemRestoreTable.h"
#include "data/growth/ItemUpgradeTable.h"
#include "data/items/ItemData.h"
#include "messages/growth/RestoreItem.h"
#include "state/growth/Restoration.h"

namespace game {

AUTHORED(ItemRestoreWindow, ItemUpgradeWindow, tmp_name, optional(ability), durability, Tab_Stone, Tab_Equip,
         within(Panel_Stone, stone1, stone2, stoneIcon1, stoneIcon2),
         within(Panel_Equip, selectGrid, Btn_RestoreByItems, Btn_Reset, Btn_AutoSelect), resultEff,
         enoughColor, notenoughColor)

using EngineHelper::setActive;

void ItemRestoreWindow::onCreate() {
    ItemUpgradeWindow::onCreate();
    onClick(Btn_RestoreByItems, [this] { OnBtnByItems(); });
    onClick(Btn_Reset, [this] { OnReset(); });
    onClick(Btn_AutoSelect, [this] { OnAutoSelect(); });
    stoneIcon1->callback = [this](ItemIconWidget&) { stone1->OnClick(); };
    stoneIcon2->callback = [this](ItemIconWidget&) { stone2->OnClick(); };
    ways_.init({Tab_Stone, Tab_Equip});
    kinds_.init({stone1, stone2});
    // Either menu changes what the panels and buttons must show, so both refresh the whole window.
    ways_.OnTabChanged = kinds_.OnTabChanged = [this](TabMenu&) { Invalidate(); };
}

// --- Opening ---

bool ItemRestoreWindow::CanUseEquipRestore() const {
    return !ContentLocks::get().isLock(ContentLockType::ItemRestoreByEquipment, false) &&
           Data::LoadedTable<ItemUpgradeTable>().HasDurability(mainItem().get());
}
bool ItemRestoreWindow::CanUseStoneRestore() {
    return !ContentLocks::get().isLock(ContentLockType::ItemRestoreByStone, false);
}

bool ItemRestoreWindow::chooseWay() {
    const bool equip = CanUseEquipRestore(), stone = CanUseStoneRestore();
    // The first call uses up isNew_, even when equip is false. Later openings keep the tab that
    // was last selected, unless the lines below overrule it.
    if (std::exchange(isNew_, false) && equip) ways_.setSelected(Tab_Equip);
    // Leaves a tab that cannot be used. With neither way open the stone tab gets selected, but the
    // result is false and Show closes the window.
    if (!equip) ways_.setSelected(Tab_Stone);
    if (equip && !stone) ways_.setSelected(Tab_Equip);
    setActive(Tab_Equip, equip);
    setActive(Tab_Stone, stone);
    return equip || stone;
}

void ItemRestoreWindow::Show(bool show) {
    if (show) {
        // Comes before chooseWay, which looks at mainItem() to see whether it has durability.
        Set(getParam<std::shared_ptr<ItemSchema>>(), true);
        if (!chooseWay()) {
            Toast::ShowMsg(Toast::Key("contents.locked.lock"));
            Close();
            return;
        }
        // Drops what was chosen at an earlier opening, perhaps for another item.
        selectGrid->Init<ItemSchema>(this);
        setActive(resultEff, false);
        kinds_.setSelected(ClientSaveData::RestoreStoneSub.get() ? stone2 : stone1);
    }
    ItemUpgradeWindow::Show(show);
    if (show) TutorialMgr::ShowTutorial(object(), TutorialInfoType::Info_10);
}

// --- What it shows ---

void ItemRestoreWindow::DoInvalidate() {
    if (!Session::getTeamInfo() || !mainItem()) return;
    if (!isThere()) return void(Close()); // such as a rented one whose time is over
    GUIHelper::setText(tmp_name, ItemDescTool::BuildName(mainItem()->type, true));
    if (ability) ability->Set(mine().raceType(), *mainItem());
    const bool byItems = Tab_Equip->selected();
    setActive(Btn_Reset, byItems);
    if (setActive(Panel_Stone, !byItems)) showStones();
    if (setActive(Panel_Equip, byItems)) showItems();
    // Must follow showItems, which releases chosen items that are gone; before that the total
    // could still count them.
    durability->Set(*mainItem(), byItems ? GetRecoverDurabilityTotal() : 0);
    ItemUpgradeWindow::DoInvalidate();
}

void ItemRestoreWindow::showStones() {
    bool isEnough = false;
    for (const bool second : {false, true}) {
        const auto [type, needed] = Restoration::CalcRestoreStoneCount(*mainItem(), second);
        TabMenu& tab = second ? *stone2 : *stone1;
        // A stone of type None is not offered: its tab is hidden and cannot make isEnough true.
        if (!setActive(&tab, type != ItemType::None)) continue;
        const int32_t owned = mine().inventory.countMaterial(static_cast<int32_t>(type));
        (second ? stoneIcon2 : stoneIcon1)->Set(type, true);
        const std::string color = UIUtil::ColorToHex(owned < needed ? notenoughColor : enoughColor);
        tab.setText(
            format("{0}\n<color=#{1}>{2}/{3}</color>", ItemDescTool::BuildName(type), color, owned, needed));
        // Only the selected stone decides. With 3 owned of 5 needed its tab shows 3/5 in
        // notenoughColor and the button's check fails.
        if (tab.selected()) isEnough = owned >= needed;
    }
    const ItemType first = Data::LoadedTable<ItemUpgradeTable>().restoreStone;
    GUIHelper::SetInteractable(
        btn, ButtonHandler::Checker(isEnough, Toast::Key("itemrestore.needmaterial"),
                                    [first] { return ButtonHandler::OnGoToShop_Material(first); }));
}

void ItemRestoreWindow::showItems() {
    selectGrid->InvalidateAndRelease();
    const int32_t given = GetRecoverDurabilityTotal();
    // A broken item must be restored in full at once, another by any amount. If 40 is lacking and
    // the choice gives 30, the check fails for the broken one and passes for the other.
    const bool isEnough = !mainItem()->broken() || given >= Restoration::lacks(*mainItem());
    using Checker = ButtonHandler::Checker;
    GUIHelper::SetInteractable(Btn_RestoreByItems,
                               Checker(given > 0, Toast::Key("itemrestorewindow", "toast.selectmaterial")),
                               Checker(isEnough, Toast::Key("itemrestorewindow", "toast.needfullrestore")));
}

// --- Other items ---

void ItemRestoreWindow::RefreshItems(std::vector<std::shared_ptr<ItemSchema>>& items) {
    if (!mainItem()) return;
    items = mine().inventory.FindAllItems(
        [this](const ItemSchema& each) { return Restoration::isMaterial(each, *mainItem()); }, true);
}

int32_t ItemRestoreWindow::GetRecoverDurabilityTotal() const {
    int32_t sum = 0;
    for (const auto& each : selectGrid->GetSelectedItems()) {
        sum += Data::LoadedTable<ItemRestoreTable>().GetRestoreValue(*each);
    }
    return sum;
}

// Makes the others dark once there is enough.
ButtonHandler::Checkers ItemRestoreWindow::GetCheckers(const ItemSchema& item) {
    // Chosen items stay bright so that they can be released. The total does not yet include the
    // item asked about: at 30 of 50, one worth 40 can still be added.
    if (selectGrid->isSelected(item.Id) || GetRecoverDurabilityTotal() < Restoration::lacks(*mainItem())) {
        return {};
    }
    return {std::make_shared<ButtonHandler::Checker>(false)};
}

void ItemRestoreWindow::OnAutoSelect() {
    for (const auto& each : selectGrid->GetSelectableItems()) {
        // Keeps what is chosen already and stops once the lack is covered. Starting from nothing,
        // with 50 lacking and items worth 20, it takes three, which give 60.
        if (GetRecoverDurabilityTotal() >= Restoration::lacks(*mainItem())) break;
        selectGrid->AddSelected(each->Id);
    }
    Invalidate();
}
void ItemRestoreWindow::OnReset() {
    selectGrid->ClearSelected();
    Invalidate();
}

// --- What it does ---

void ItemRestoreWindow::OnBtn() {
    if (!mainItem()) return;
    NetMsg::RestoreItemByStone request;
    request.itemId = mainItem()->Id;
    request.useSub = stone2->selected();
    ask(this, request, [this](const auto&) { return GlobalRoutine::Get(this, playEff()); });
}

void ItemRestoreWindow::OnBtnByItems() {
    if (!mainItem()) return;
    // He may answer after the window is gone, so the callback tests a Ref before it uses the
    // window.
    const auto send = [self = Ref(this)] {
        if (self) self->DoSendByItems();
    };
    SellHelper::CheckSpecialItems(send, "confirm.restorespecial", selectGrid->GetSelectedItems());
}

void ItemRestoreWindow::DoSendByItems() {
    if (!mainItem()) return; // it may have gone while he was asked
    NetMsg::RestoreItemByItems request;
    request.itemId = mainItem()->Id;
    request.materialItemIds = selectGrid->GetSelectedItemIds();
    ask(this, request, [this](const NetMsg::RestoreItemByItems::Result& reply) {
        // Releases the items named in the reply, so that they no longer count in the total when
        // playEff refreshes the window.
        for (const uint64_t id : *reply.materialItemIds) selectGrid->RemoveSelected(id);
        return GlobalRoutine::Get(this, playEff());
    });
}

Routine ItemRestoreWindow::playEff() {
    setActive(resultEff, true);
    // The toast and the refreshes below wait until the effect has had its 3.4 seconds.
    co_await seconds(3.4f);
    setActive(resultEff, false);
    Toast::ShowMsg(Toast::Key("restoreitem", "success"));
    Session::fireInventoryModified();
    Invalidate();
    WindowManager::InvalidateImmediate();
}

} // namespace game
