/*
 * Adds an option to an item with a stone, and takes options off after a question. The chosen stone
 * is kept in stone_, from which DoInvalidate redraws the stone list, the description and the
 * button. OnBtn checks the choice and sends the request; its reply starts Eff, which reveals the
 * new option step by step. While Eff runs, DoInvalidate does nothing, so the routine has to let go
 * of effRoutine_ before it asks for the final redraw.
 */
#include "client/upgrade/options/ItemOptionWindow.h"

#include "client/app/sound/SoundPlayer.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "client/inventory/bag/InventorySort.h"
#include "client/texts/ItemDescTool.h"
#include "client/texts/MonsterDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/growth/ItemUpgradeTable.h"
#include "data/items/ItemData.h"
#include "data/items/options/ItemOptionListTable.h"
#include "messages/growth/ItemOptions.h"
#include "records/team/items/MaterialSchema.h"

namespace game {

AUTHORED(ItemOptionWindow, ItemUpgradeWindow, itemName, tmp_maxOptionNum, ability,
         rows<ItemIconWidget>(optionItems), stoneIcon, optionStoneName, btnEff, stoneEff, delayBtnEff,
         delayStoneEff, delayPerOption)

using EngineHelper::setActive;
using TutorialInfoType::Info_11;
using TutorialInfoType::Info_11_1;

void ItemOptionWindow::onCreate() {
    ItemUpgradeWindow::onCreate();
    stoneIcon->callback = [this](ItemIconWidget&) { choose(ItemType::None); };
    for (int32_t slot = 0; slot < std::ssize(ability->options); ++slot) {
        const Ref<ItemOptionElem>& line = ability->options[slot];
        onClick(line->deleteBtn, [this, slot, line] {
            // The option id is read at the tap and travels with the answer, so that removeOption
            // can tell whether the slot still holds what the player was asked about.
            MessageWindow::ShowYesNo("option.delete",
                                     [self = Ref(this), slot, option = line->opt()](auto answer) {
                                         if (self && answer == MessageWindowResultType::Yes)
                                             self->removeOption(slot, option);
                                     },
                                     {line->tmp_type->text, line->tmp_val->text});
        });
    }
}

void ItemOptionWindow::Show(bool show) {
    if (show) {
        // An effect left over from an earlier showing would hold up DoInvalidate and write an old
        // option into a line of the new item, so it is ended first.
        effRoutine_.Destroy();
        setActive(btnEff, false);
        setActive(stoneEff, false);
        ability->ClearEffect();
        // Reset before listStones, which marks the icon of stone_ as selected.
        stone_ = ItemType::None;
        Set(getParam<std::shared_ptr<ItemSchema>>(), true);
        listStones();
    }
    ItemUpgradeWindow::Show(show);
    // This reads stones_, so it has to follow listStones.
    if (show) offerTutorials();
}

void ItemOptionWindow::offerTutorials() {
    TutorialMgr::ShowTutorial(object(), Info_11);
    // The second tutorial includes choosing a stone, so it is offered only to a player who has one
    // and has not passed it yet.
    if (stones_.empty() || TutorialMgr::judgeTutorialPassed(Info_11_1)) return;
    TutorialMgr::ShowTutorial(object(), Info_11_1);
    const auto link = [this](int32_t step, auto action) {
        // A step may be triggered after the window has gone, so the link holds a Ref and tests it.
        TutorialMgr::registerLinkAction(Info_11_1, step, [self = Ref(this), action] {
            if (self) action(*self);
        });
    };
    link(1, [](ItemOptionWindow& it) {
        // The stones may have run out since the tutorial was offered, and front() needs a list
        // that is not empty.
        if (!it.stones_.empty()) it.choose(ItemType{it.stones_.front()->type()});
    });
    link(2, [](ItemOptionWindow& it) { it.OnBtn(); });
    link(3, [](ItemOptionWindow& it) { it.Close(); });
}

// --- The stones ---

void ItemOptionWindow::listStones() {
    stones_ = mine().inventory.FindAllMaterials([](const MaterialSchema& each) {
        return each.data() && each.data()->kindType == ItemKindType::OptionStone;
    });
    InventorySort::SortMaterials(stones_);
    optionItems->SetData2<ItemIconWidget>(stones_, [this](const auto& stack, ItemIconWidget& icon, bool) {
        icon.Set(stack, -1, true);
        icon.SetSelected(stack->type() == static_cast<int32_t>(stone_));
        icon.callback = [this](ItemIconWidget& tapped) { choose(tapped.itemType()); };
    });
}

void ItemOptionWindow::choose(ItemType stone) {
    ability->ClearEffect();
    stone_ = stone;
    Invalidate();
}

// --- What it shows ---

void ItemOptionWindow::DoInvalidate() {
    // The item is tested here because the lines below and offerButton dereference it.
    if (effRoutine_.Running() || !Session::getTeamInfo() || !mainItem()) return;
    if (!isThere()) return void(Close()); // such as a rented one whose time is over
    const auto& upgrades = Data::LoadedTable<ItemUpgradeTable>();
    const int32_t grade = mainItem()->optionSlotGrade;
    GUIHelper::setText(itemName, ItemDescTool::BuildName(ItemType{mainItem()->type}, true));
    GUIHelper::setText(tmp_maxOptionNum,
                       textOf("ItemOptionWindow", "wnd.val_maxoptionnum", {upgrades.getMaxOptionNum(grade)}));
    ability->Set(mine().raceType(), *mainItem());
    GUIHelper::setInt(tmp_price, upgrades.getOptionPrice(grade), true);
    listStones();
    offerButton();
    ItemUpgradeWindow::DoInvalidate();
}

void ItemOptionWindow::offerButton() {
    const auto options = Data::LoadedTable<ItemOptionListTable>().GetItemOptionListUnit(stone_);
    // Without options for stone_ the icon is emptied and the button goes off. The return also
    // guards front() and back() below.
    if (options->empty()) {
        stoneIcon->Clear(ItemIconWidget::State::Empty1);
        GUIHelper::setText(optionStoneName, "");
        return GUIHelper::SetInteractable(btn, false);
    }
    // Just the two ends of the list are read: amounts of 1, 3 and 5 are shown as 1~5. The text is
    // a true span as long as the list is ordered by amount and keeps to one ability.
    const ItemOptionListData &first = *options->front(), &last = *options->back();
    const bool has = mine().inventory.hasMaterial(static_cast<int32_t>(stone_), 1);
    stoneIcon->Set(stone_, true);
    GUIHelper::setText(
        optionStoneName,
        format("{0} {1}~{2}", MonsterDescTool::BuildAbilityTypeName(mine().raceType(), first.abilType),
               MonsterDescTool::BuildAmount(first.value), MonsterDescTool::BuildAmount(last.value)));
    // A chosen stone that the player does not have is drawn at half brightness, and the first
    // check of the button fails.
    if (Image* icon = stoneIcon->icon) icon->color = has ? Color{1, 1, 1, 1} : Color{0.5f, 0.5f, 0.5f, 1};
    using Checker = ButtonHandler::Checker;
    const int32_t price = Data::ItemUpgradeTable()->getOptionPrice(mainItem()->optionSlotGrade);
    GUIHelper::SetInteractable(
        btn, Checker(has, Toast::Key("itemoption.needstone"), ButtonHandler::OnGoToShop_Package),
        needGold(price));
}

// --- A new option ---

void ItemOptionWindow::OnBtn() {
    // A tutorial step calls this directly too, so the choice is tested here and not left to the
    // state of the button.
    if (stone_ == ItemType::None || !mainItemData()) return;
    // A refusal shows its own notice and returns, so no request is sent for it.
    switch (Data::LoadedTable<ItemUpgradeTable>().CanAddOptionToItem(*mainItem(), stone_)) {
        case AddOptionResult::NotAllowed:
            return void(MessageWindow::ShowNotice("option.addfail"));
        case AddOptionResult::NoFreeSlot:
            return void(MessageWindow::ShowNotice("option.notenoughslot"));
        case AddOptionResult::DuplicateOption:
            return void(MessageWindow::ShowNotice("option.duplicateoption"));
        case AddOptionResult::Able:
            break;
    }
    if (ContentLocks::get().isLock(ContentLockType::ItemOption, true)) return;
    effRoutine_.Destroy();
    // Switching it off first lets the effect start from the beginning even if it is still on from
    // the last press.
    setActive(btnEff, false);
    setActive(btnEff, true);
    setActive(stoneEff, false);
    NetMsg::AddOptionToItem request;
    request.itemId = mainItem()->Id;
    request.stone = stone_;
    ask(this, request, [this](const NetMsg::AddOptionToItem::Result& reply) -> GlobalRoutine {
        TutorialMgr::onTutorialInfoPassed(Info_11_1);
        const int32_t slot = reply.newOptionSlot;
        const bool isShown = reply.item && mainItem() && reply.item->Id == mainItem()->Id;
        // The window may show another item by now, and Eff uses the slot as an index without a
        // test of its own. In these cases no effect is played, though the tutorial counts as
        // passed.
        if (!isShown || slot < 0 || slot >= std::ssize(ability->options)) return {};
        // DoInvalidate is held up while the effect runs, so the stones are brought up to date
        // before it starts.
        listStones();
        effRoutine_ = GlobalRoutine::Get(this, Eff(slot, reply.item->GetOption(slot)));
        return effRoutine_;
    });
}

Routine ItemOptionWindow::Eff(int32_t slot, int32_t option) {
    ItemOptionElem& line = *ability->options[slot];
    Ref<SfxHandle> front = SoundPlayer::PlaySfx("option_mount_try_front");
    // The line is emptied in case a redraw has already shown the new option. With the default
    // delays it is filled after 0.5 + 1 + 1 = 2.5 seconds.
    line.Clear();
    co_await seconds(delayBtnEff);
    setActive(stoneEff, true);
    co_await seconds(delayStoneEff);
    SfxHandle::StopSafe(front);
    SoundPlayer::PlaySfx("option_mount_try_back");
    co_await seconds(delayPerOption);
    line.Set(mine().raceType(), option);
    line.SetEnableEff(true);
    // DoInvalidate returns early while this routine counts as running, so it is let go before
    // Invalidate.
    effRoutine_ = {};
    // The stone stays chosen for another try unless that was the last one.
    if (!mine().inventory.hasMaterial(static_cast<int32_t>(stone_), 1)) stone_ = ItemType::None;
    Invalidate();
}

// --- One less ---

void ItemOptionWindow::removeOption(int32_t slot, int32_t optionId) {
    // The item or its slot may have changed while the question was open. If the player was asked
    // about option 17 and the slot now holds 23 or nothing, no request is sent.
    if (optionId == 0 || !mainItem() || mainItem()->GetOption(slot) != optionId) return;
    if (ContentLocks::get().isLock(ContentLockType::ItemOption, true)) return;
    ability->ClearEffect();
    NetMsg::DeleteOptionFromItem request;
    request.itemId = mainItem()->Id;
    request.slotNum = slot;
    request.optionId = optionId;
    ask(this, request);
}

} // namespace game
