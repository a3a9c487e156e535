/*
 * Runs the window where the player sees what his hero wears next to his bag, with panels for
 * details, abilities, set bonuses and waiting items. Most actions change a panel or a tab and then
 * call Invalidate; DoInvalidate fills the parts again from the session. Which layers are visible
 * is decided apart from that, in each frame, by showLayers. Taps on worn items lead through
 * OnSlotClicked to the details, and boxes go to a question of their own. Close takes away one
 * panel at a time before the window itself.
 */
#include "client/inventory/bag/CharacterWindow.h"

#include <algorithm>

#include "client/battle/presentation/camera/BattleCamera.h"
#include "client/hud/MainMenuWindow.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "client/inventory/bag/ItemSetBuffDescWidget.h"
#include "client/inventory/picking/ItemSplitWidget.h"
#include "client/inventory/rewards/OpenBoxResultWindow.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/shortcuts/ShortcutSlotDataMgr.h"
#include "client/net/stores/FamilyList.h"
#include "client/social/chat/ChatWindow.h"
#include "client/texts/ItemDescTool.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/Window.h"
#include "data/characters/ChrData.h"
#include "data/items/ItemData.h"
#include "data/items/sets/ItemSetBuffTable.h"
#include "engine/ui/layout/LineGroup.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/units/MonsterInfo.h"

namespace game {

AUTHORED(CharacterWindow, WidgetWindow, toggleChrPanel, chrPanel, Tab_Equip, equip, costume, Btn_showInfo,
         closeAbilityDetail, info, itemSetBuff_strengthen, itemSetBuff_grade, itemSetBuff_tier,
         optional(itemSetBuff_cashaccstr), Btn_ItemSetBuff, inventory, tempInventoryWidget, Tab_tempInven,
         tmp_tabTempInvenCount, tmp_tabTempInvenRemainTime, detailWindowPivot, shade)

using EngineHelper::setActive;

CharacterWindow* CharacterWindow::instance() {
    return instance_;
}

void CharacterWindow::onCreate() {
    // instance() hands this out, so it is of use only once the window has been created.
    instance_ = this;
    onClick(Btn_showInfo, [this] { OnShowInfoBtn(); });
    onClick(closeAbilityDetail, [this] { info->Close(); });
    // One tab serves two views: selected it means equipment, otherwise costumes. A tap asks for
    // the view that is not shown.
    Tab_Equip->callback = [this](TabMenu& tab) { linkInventoryCtrl(!tab.selected()); };
    Tab_tempInven->callback = [this](TabMenu&) { OnShowTempInventory(); };
    onClick(Btn_ItemSetBuff, [this] { toggleItemSetBuff(); });
}

// --- Shown and hidden ---

void CharacterWindow::Show(bool show) {
    BattleCamera::SetSideMode(*this, show);
    DragHandler::SetDragMode(show);
    if (show) {
        // Each opening starts with the equipment and the character unfolded, whatever was left the
        // last time.
        Tab_Equip->setSelected(true);
        toggleChrPanel->setSelected(true);
        details().onSellCallback = [this](const auto& row) { OnSell(row); };
        details().Show(false);
        details().object()->need<HorizontalGroup>().alignment.x = 0; // beside what he wears
        itemSetBuffDesc.Close();
        setActive(inventory->openAllItemBoxWidget, false); // it has forgotten its boxes
        inventory->init();
        offerTutorials();
    } else {
        // The quick slots are drawn again on closing, as what they refer to may have changed in
        // here.
        ShortcutSlotDataMgr::refreshSlotUI();
    }
    MainMenuWindow* const menu = WindowManager::get<MainMenuWindow>(false);
    if (menu && menu->tabInventory) menu->tabInventory->setSelected(show);
    // Comes last, when the parts have been reset.
    WidgetWindow::Show(show);
}

void CharacterWindow::onEnable() {
    listen(Session::onModifiedInventory, [this] { Invalidate(); });
}

// The topmost of the panels that are closed one by one; null for none. What tells of the hero goes with the
// window.
WidgetBase* CharacterWindow::topPanel() {
    // The order is the order of closing. With the split panel open over the details, the first
    // Close takes the split panel, the second the details, and the third the window. Entries may
    // be null or inactive, and both are passed over.
    WidgetBase* const panels[] = {WindowManager::get<ItemSplitWidget>(false), openDetails(),
                                  inventory->sellWidget, tempInventoryWidget,
                                  inventory->openAllItemBoxWidget};
    const auto found = std::ranges::find_if(panels, [](auto* each) { return each && each->isActive(); });
    return found == std::end(panels) ? nullptr : *found;
}

bool CharacterWindow::Close() {
    WidgetBase* const panel = topPanel();
    if (!panel) {
        // The abilities are not among the panels above, so they do not cost an extra Close.
        info->Close();
        return WidgetWindow::Close();
    }
    Invalidate();
    // Ends here with the panel's own answer; the window stays open.
    return panel->Close();
}

// --- What is shown ---

void CharacterWindow::DoInvalidate() {
    // The steps below read the team through mine(), so there has to be one.
    if (!Session::getTeamInfo()) return;
    DragHandler::SetDragMode(true); // the way into another field has ended it
    showPanels();
    inventory->DoInvalidate();
    // Details that are closed are not refreshed; showDetails gives them their row when they open.
    if (ItemDetailWindow* const open = openDetails()) open->DoInvalidate();
    showWaiting();
    ShortcutSlotDataMgr::refreshSlotUI();
}

// Runs in each frame, because panels also close by themselves and the screen may be turned.
void CharacterWindow::onFrame() {
    showLayers();
    WidgetWindow::onFrame();
}

// Whether what he wears lies over the button that folds the chat, as on a narrow screen.
static bool coversChat(const Rect& character) {
    // A chat that is not fully open counts as none.
    const ChatWindow* const chat =
        ChatWindow::isFullOpened() ? WindowManager::get<ChatWindow>(false) : nullptr;
    if (!chat) return false;
    const Rect& fold = Rect::of(*chat->Btn_Hide->object());
    // Compares two of the four edges, which relies on the button not lying wholly to the right of
    // the character or wholly at smaller y. A button from x 280 to 320 reaches over a character
    // that begins at 300, because 320 is greater than 300.
    return fold.max().x > character.min().x && fold.min().y < character.max().y;
}

// Whether details cover the place of the character. They do so when they are compared with what he wears,
// too.
bool CharacterWindow::isCharacterCovered() {
    // The place of the panel is measured without asking whether it is active, because showLayers
    // hides it on the strength of this very answer.
    if (coversChat(Rect::of(*chrPanel))) return true;
    ItemDetailWindow* const open = openDetails();
    // Details alone leave the character in sight; only the comparison with the worn item needs its
    // place.
    if (!open || !open->equipedInfo || !open->equipedInfo->isActive()) return false;
    const Rect& place = Rect::of(*detailWindowPivot);
    const Rect& character = Rect::of(*chrPanel);
    return place.max().x > character.min().x && place.min().y < character.max().y;
}

void CharacterWindow::showLayers() {
    // The toggle keeps its state while the character is covered, so the panel comes back by itself
    // when the place is free again.
    setActive(chrPanel, toggleChrPanel->selected() && !isCharacterCovered());
    const bool isCovered = topPanel() || info->isActive() || itemSetBuffDesc.isActive();
    setActive(shade, isCovered && DragHandler::pickedData() == 0); // else quick slots wait for a tap
}

void CharacterWindow::showPanels() {
    const Session& session = *Session::instance();
    const auto hero = mine().CreateHero(session.guildJoinState.get());
    const auto onTapped = [this](ItemSlotWidget& slot) { OnSlotClicked(slot); };
    setActive(equip, Tab_Equip->selected());
    setActive(costume, !Tab_Equip->selected());
    // Both views are filled, whichever is shown: the tutorials look for a slot in equip even while
    // the costumes are in front.
    equip->Set(*hero, session.familyList->GetWeddingRing(), true, onTapped);
    costume->Set(*hero, 0, true, onTapped);
    // Abilities that are open follow each change, but only opening them begins at the top.
    if (info->isActive()) describeHero(false);
    showSetBuffs(*hero);
}

void CharacterWindow::showSetBuffs(const MonsterInfo& hero) {
    const auto& table = Data::LoadedTable<ItemSetBuffTable>();
    const auto found = table.FindSetBuff(*hero.data(), *hero.items);
    const auto show = [](Label* label, const ItemSetBuffData* buff, const std::string& level) {
        // A missing bonus shows a fixed text in place of its level. With a bonus, strengthen 7
        // reads "+7".
        GUIHelper::setText(label, buff ? level : textOf("etcmsg", "notexist"));
    };
    show(itemSetBuff_strengthen, found.strengthenBuff, format("+{0}", found.strengthen));
    show(itemSetBuff_grade, found.gradeBuff, toText(found.grade));
    show(itemSetBuff_tier, found.tierBuff, GUIHelper::getTierString(found.tier));
    // This line appears only if the table has such sets at all. If it has them but the hero's
    // items make none, the line stays and says so.
    if (setActive(itemSetBuff_cashaccstr, table.HasSetBuff(ItemSetBuffData::Type::CashAcc))) {
        show(itemSetBuff_cashaccstr, found.cashaccstrBuff, format("+{0}", found.cashaccstr));
    }
}

void CharacterWindow::showWaiting() {
    const TempInventory& waiting = mine().tempInventory;
    if (tempInventoryWidget->isActive()) tempInventoryWidget->Invalidate();
    // The mark follows the panel, not the tap. So it also goes out when the panel was closed
    // elsewhere, or when there was nothing to open.
    Tab_tempInven->setSelected(tempInventoryWidget->isActive());
    // The number and the time are kept current while the panel is closed, since the tab itself
    // shows them.
    GUIHelper::setInt(tmp_tabTempInvenCount, waiting.Count(), true);
    UITimeUpdater::SetItemExpireTime(tmp_tabTempInvenRemainTime, waiting.getExpirationTime(), false, true,
                                     "");
}

void CharacterWindow::linkInventoryCtrl(bool showsEquipment) {
    Tab_Equip->setSelected(showsEquipment);
    Invalidate();
}

// --- Panels ---

void CharacterWindow::OnShowInfoBtn() {
    info->Show(!info->isActive());
    // Asked after the switch, so the abilities are worked out only when the panel has just opened.
    if (info->isActive()) describeHero(true);
    Invalidate();
}

// Shows the abilities that the hero has in his battle now, with temporary effects. Outside of battles those
// of his record.
void CharacterWindow::describeHero(bool fromTop) {
    const GuildJoinStateSchema* const guild = Session::instance()->guildJoinState.get();
    Monster* const unit = CurrentBattle::hero();
    unit ? info->Set(*unit, guild, fromTop) : info->Set(mine().CreateHero(guild), guild, fromTop);
}

void CharacterWindow::toggleItemSetBuff() {
    itemSetBuffDesc->Show(!itemSetBuffDesc.isActive());
}

void CharacterWindow::OnShowTempInventory() {
    if (tempInventoryWidget->isActive()) {
        tempInventoryWidget->Close();
    } else if (mine().tempInventory.belongs.empty()) {
        Toast::ShowMsg(Toast::Key("tempinventory.empty"));
    } else {
        info->Close(); // it has the same place
        tempInventoryWidget->Show(true);
    }
    // Needed in all three cases: a tap that only brought the message must not leave the tab
    // marked.
    showWaiting();
}

// --- Details ---

ItemDetailWindow* CharacterWindow::openDetails() {
    // Gives null both when there are no details yet and when they are hidden, so callers need just
    // one test.
    ItemDetailWindow* const made = detailWindow_.Get(false);
    return made && made->isActive() ? made : nullptr;
}
void CharacterWindow::CloseDetailWindow() {
    if (ItemDetailWindow* const open = openDetails()) open->Close();
}

void CharacterWindow::showDetails(const ItemDetailWindow::Row& row) {
    // However the details are closed, the window is refreshed afterwards.
    details().onClosed = [this] { Invalidate(); };
    details().ShowRow(row);
    inventory->SetSelected(row);
    Invalidate();
}

void CharacterWindow::showItemDetail(const std::shared_ptr<ItemSchema>& item) {
    const ItemData* const data = item->data();
    if (!data) return;
    // Brings up the view in which the item would be worn: equipment selects the tab and a costume
    // clears it. Other items leave it as it is.
    if (data->isEquip() || data->isCostume()) Tab_Equip->setSelected(data->isEquip());
    showDetails(item);
}

void CharacterWindow::showMaterialDetail(const std::shared_ptr<MaterialSchema>& material) {
    const ItemData* const data = material ? material->data() : nullptr;
    if (!data) return;
    // A box that does not expire goes straight to the question whether to open it. One that
    // expires shows its details like other materials.
    data->kindType == ItemKindType::Box && !material->HasExpiration() ? OnSelectBox(material)
                                                                      : showDetails(material);
}

void CharacterWindow::OnSlotClicked(ItemSlotWidget& slot) {
    if (!slot.item()) return;
    // Remembered for the tutorial on strengthening, whose second step leads on with this item.
    selectedEquip_ = slot.item();
    showItemDetail(slot.item());
}

void CharacterWindow::OnSell(const ItemDetailWindow::Row& row) {
    // The cart has to be open before the row is passed on below as if it had been tapped in the
    // bag.
    if (!inventory->isSelling()) inventory->OnSell(); // he may have taken it off for the cart that is open
    // A row is either an item or a material, so at most one of the two casts finds something.
    if (const auto item = std::dynamic_pointer_cast<ItemSchema>(row)) inventory->OnItemClicked(item);
    if (const auto material = std::dynamic_pointer_cast<MaterialSchema>(row)) {
        inventory->OnMaterialClicked(material);
    }
}

// --- Boxes ---

bool CharacterWindow::CheckBoxLevel(const ItemData& data) {
    // Its false is returned straight on by the checks below, so the message and the refusal stay
    // together.
    const auto refuse = [&](const char* why, int32_t level) {
        MessageWindow::ShowOk(why, {}, {level, ItemDescTool::BuildName(data.id, true)});
        return false;
    };
    // Both limits are included: for levels 10 to 20, a hero of level 9 or 21 is refused, while 10
    // and 20 pass.
    if (mine().level() < data.reqLvMin) return refuse("openbox.needmorelevel", data.reqLvMin);
    if (mine().level() > data.reqLvMax) return refuse("openbox.needlowerlevel", data.reqLvMax);
    return true;
}

void CharacterWindow::OnSelectBox(const std::shared_ptr<MaterialSchema>& box) {
    // The box must have data; showMaterialDetail has checked that before it calls. Level and room
    // are tested first, so the question is put only when opening is possible.
    if (!CheckBoxLevel(*box->data()) || !OpenBoxResultWindow::HasRoom()) return;
    // The answer comes later, when the window may be gone, hence the Ref. Only the type of the box
    // is captured, not the box itself.
    const auto answered = [self = Ref(this), type = box->type()](MessageWindowResultType answer) {
        if (!self) return;
        if (answer == MessageWindowResultType::Yes) OpenBoxResultWindow::RequestOpenBox(self, type, 1, false);
        // The third button leads to the panel for opening several, and the details make way for
        // it. A plain no changes nothing.
        if (answer == MessageWindowResultType::Other) {
            self->CloseDetailWindow();
            self->inventory->openBoxes(type);
        }
    };
    MessageWindow::ShowYesOtherNo("openbox.confirm", answered, textOf("inventory", "allopenotherboxs"),
                                  {ItemDescTool::BuildName(box->data()->id, true)});
}

// --- Tutorials ---

// A piece of clothing that is not strengthened yet, the coat first; null for none.
ItemSlotWidget* CharacterWindow::FindSelectableClothSlot() const {
    // Covers a missing slot and an empty one too, so the callers below may use the item without
    // another test.
    const auto isPlain = [](const ItemSlotWidget* slot) {
        return slot && slot->item() && slot->item()->strengthen == 0;
    };
    ItemSlotWidget* const coat = equip->slotOf(ItemSlotType::Equip_Body);
    if (isPlain(coat)) return coat;
    for (ItemSlotWidget* const each : equip->slots) {
        // Slots that are not plain give null data here and are skipped along with items without
        // data.
        const ItemData* const data = isPlain(each) ? each->item()->data() : nullptr;
        if (data && data->isCloth()) return each;
    }
    return nullptr;
}

// Takes one of two ways. After the tutorial Info_E_Strengthen it forces the follow-up, which leads
// through a piece of clothing to the strengthening window. Otherwise it offers the general one
// and, if a weapon is worn, the one that taps it.
void CharacterWindow::offerTutorials() {
    using enum TutorialInfoType;
    if (TutorialMgr::curDoneTutorialType != Info_E_Strengthen) {
        TutorialMgr::ShowTutorial(object(), Info_08);
        ItemSlotWidget* const weapon = equip->slotOf(ItemSlotType::Equip_Weapon);
        // Asks the inventory and not the slot, because Show calls this before the refresh that
        // fills the slots.
        if (!mine().inventory.getEquipItem(ItemSlotType::Equip_Weapon)) return;
        TutorialMgr::ShowTutorial(object(), Info_08_1);
        TutorialMgr::registerLinkAction(Info_08_1, 1, [weapon = Ref(weapon)] {
            if (weapon) weapon->OnClick();
        });
        return;
    }
    TutorialMgr::ForceShowTutorial(object(), Info_E_Strengthen_1);
    // The slot is looked up when the tutorial asks, not now, so the place fits what is worn at
    // that moment. With no suitable piece, or the window gone, there is no place to point at.
    TutorialMgr::registerDynamicTransform(Info_E_Strengthen_1, 1, [self = Ref(this)]() -> Rect* {
        ItemSlotWidget* const slot = self ? self->FindSelectableClothSlot() : nullptr;
        return slot ? &Rect::of(*slot->object()) : nullptr;
    });
    // Searches by the same rule as the place above, so the tap goes to the slot that is pointed
    // at.
    TutorialMgr::registerLinkAction(Info_E_Strengthen_1, 1, [self = Ref(this)] {
        ItemSlotWidget* const slot = self ? self->FindSelectableClothSlot() : nullptr;
        if (slot) slot->OnClick();
    });
    TutorialMgr::registerLinkAction(Info_E_Strengthen_1, 2, [self = Ref(this)] {
        // Relies on the step before: OnSlotClicked sets the item, and until a filled slot has been
        // tapped nothing happens here.
        if (self && self->selectedEquip_) {
            leadTo({"ItemStrengthenWindow", ContentLockType::ItemStrengthen}, self->selectedEquip_);
        }
    });
}

} // namespace game
