/*
 * Keeps the player's field and dungeon parties and draws the one whose tab is selected. Callers
 * hand in lists, company and dungeon widgets; these are stored and Invalidate is called, and
 * DoInvalidate later derives the whole panel from what is stored. Rows, buttons and the member
 * menu all go by shown(), so the tab has to be settled before they are drawn. Taps on rows either
 * enlarge the panel or open the menu beside it.
 */
#include "client/social/party/PartyWidget.h"

#include <algorithm>

#include "client/net/TellOnce.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/stores/PartyManager.h"
#include "client/social/party/CompanyWidget.h"
#include "client/social/party/PartyInviteListWidget.h"
#include "client/social/party/PartyMemberWidget.h"
#include "client/social/party/PartyPopUpMenu.h"
#include "client/social/users/InviteWindow.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/windows/InnerPanel.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/layout/UprightChange.h"
#include "core/ids/Uid.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "engine/device/Screen.h"

namespace game {

using NetMsg::PartyCreate;
using NetMsg::PartyMember;

AUTHORED(PartyCreateWindow, WidgetWindow, Btn_AutoJoin, Btn_Public, Btn_Private, Btn_Close)
AUTHORED(PartyWidget, WidgetBase, rows<PartyMemberWidget>(grid), tabsObj, Tab_field, Tab_dungeon,
         dungeonWidgetAnchor, companyWidget, popUp, inviteListWidget, Tab_Public, Btn_Create, Btn_Invite,
         Btn_InviteMinimized, Btn_Minimize, createConfirm)

// --- A new party ---

void PartyCreateWindow::onCreate() {
    WidgetWindow::onCreate();
    onClick(Btn_Close, [this] { Show(false); });
    using enum PartyCreate::Option;
    for (const auto& [button, option] :
         {std::pair(Btn_AutoJoin, AutoJoin), {Btn_Public, Public}, {Btn_Private, Private}}) {
        // The option is copied into the handler, because the list of pairs ends with the loop.
        onClick(button, [this, option = option] { CreateParty(option); });
    }
}

void PartyCreateWindow::CreateParty(PartyCreate::Option option) {
    // The panel is looked up among the parents, and its pending invitations are cancelled before
    // the request to found a party goes out.
    if (auto* const panel = object()->getInParents<PartyWidget>()) panel->OnCreateConfirmed();
    PartyCreate request;
    request.option = option;
    tellOnce(request);
}

void PartyWidget::OnInvite() {
    InviteWindow::Show(*this);
}
void PartyWidget::OnCreateConfirmed() {
    inviteListWidget->CancelAll();
}

// --- The panel ---

void PartyWidget::onCreate() {
    IPartyWidget::instance = this;
    onClick(Btn_Create, [this] { OnCreate(); });
    InnerPanel::on(createConfirm, [this] { createConfirm->Show(false); });
    for (Button* const each : {Btn_Invite.get(), Btn_InviteMinimized.get()})
        onClick(each, [this] { OnInvite(); });
    onClick(Btn_Minimize, [this] { OnMinimize(); });
    tabs_.init({Tab_field, Tab_dungeon});
    // A tab changes nothing but which list shown() picks, so a redraw is enough.
    tabs_.OnTabChanged = [this](TabMenu&) { Invalidate(); };
    tabs_.setSelected(Tab_field);
    popUp->Close();
    createConfirm->Show(false);
    inviteListWidget->object()->setActive(false);
}

// Shows the present party, which may be older than this widget.
void PartyWidget::onEnable() {
    WidgetBase::onEnable();
    listen(Screen::resized, [this] { Invalidate(); }); // invitations have another place upright
    const PartyManager& party = PartyManager::instance();
    Set(party.fieldPartyId(), party.GetMembers(NetMsg::PartyType::Field),
        party.GetMembers(NetMsg::PartyType::Dungeon));
}

void PartyWidget::Set(uint64_t fieldPartyId, const Members& fieldParty, const Members& dungeonParty) {
    // Without a session there is no own id to compare members with, so the earlier lists stay.
    if (!Session::instance()) return;
    fieldPartyId_ = fieldPartyId;
    fieldPartyMembers_ = fieldParty;
    dungeonPartyMembers_ = dungeonParty;
    Invalidate();
}

void PartyWidget::SetMembers(const std::vector<Entity*>& entities) {
    // The panel depends on whether there is company, not on who it is. Comparing before and after
    // spares a redraw each time the entities of the battle change.
    const bool had = companyWidget->IsActivated();
    companyWidget->SetMembers(entities);
    if (companyWidget->IsActivated() != had) Invalidate();
}

void PartyWidget::SelectDungeonTab() {
    // The choice lasts only while there is something to show: showTabs returns to the field tab
    // once shouldShowDungeonTab is false.
    tabs_.setSelected(Tab_dungeon);
    Invalidate();
}

void PartyWidget::SetDungeonWidget(Rect& widget) {
    // Must be stored before the redraw, for shouldShowDungeonTab counts it. Without a dungeon
    // party or company, the panel would otherwise fall back to the field tab and hide the widget.
    dungeonUIWidget_ = &widget;
    widget.object()->setParent(dungeonWidgetAnchor, false);
    widget.anchoredPosition = {};
    SelectDungeonTab();
}

void PartyWidget::ShowPartyExp(uint64_t memberId, int64_t gainExp, float expRate) {
    for (SceneObject* const each : grid->Objs()) {
        auto* const row = each->get<PartyMemberWidget>();
        // Rows that are switched off are passed over even if their id matches. Experience of a
        // member who is not in the shown tab finds no row and is dropped.
        if (each->activeSelf() && row->IsFor(memberId)) return row->AddExp(gainExp, expRate);
    }
}

void PartyWidget::AddInvitationNotify(const NetMsg::PartyInvite::Notify& notify) {
    inviteListWidget->AddInvitationNotify(notify);
}
void PartyWidget::RemoveInvitationNotify(uint64_t partyId) {
    while (inviteListWidget->RemoveInvitationNotify(partyId)) { // several members may have invited him
    }
}

const std::vector<UserListTab>& PartyWidget::tabs() const {
    return InviteWindow::defaultTabs;
}
bool PartyWidget::isThere(uint64_t teamId) const {
    return PartyManager::isMember(teamId);
}
void PartyWidget::onInvite(uint64_t teamId) {
    NetMsg::PartyInvite request;
    request.targetId = teamId;
    NetMsgExtension::Request(request);
    // Appears as soon as the request is sent, without waiting for a reply.
    Toast::ShowMsg(hint("partyinvite.sent"));
}

// --- What it shows ---

const PartyWidget::Members& PartyWidget::shown() const {
    return Tab_dungeon->selected() ? dungeonPartyMembers_ : fieldPartyMembers_;
}

bool PartyWidget::isMaster() const {
    // Relies on the list's order: the master stands first. An empty list has no master, so a
    // player without a party is none.
    return !shown().empty() && shown()[0]->teamId == Session::teamId();
}

bool PartyWidget::shouldShowDungeonTab() const {
    return !dungeonPartyMembers_.empty() || companyWidget->IsActivated() || dungeonUIWidget_;
}

void PartyWidget::DoInvalidate() {
    placeInvitations();
    showTabs();
    showButtons();
    showMembers();
}

bool PartyWidget::isAtTheLeft() const {
    return Rect::of(*object()).center().x < static_cast<float>(Screen::width()) / 2;
}

// Dice are rolled at the left of the panel or, upright, below: invitations stay above them, and below the
// quests.
void PartyWidget::placeInvitations() {
    // A panel at the left has one place for invitations whatever the screen's shape; being upright
    // matters just for a panel at the right.
    Rect::of(*inviteListWidget->object())
        .place(isAtTheLeft()       ? "left 222 width 300 top 0 height 176"
               : isScreenUpright() ? "right 222 width 300 top 16 height 96"
                                   : "right 222 width 300 top -92 height 88");
}

void PartyWidget::showTabs() {
    const bool hasDungeon = shouldShowDungeonTab();
    const bool isSiege = CurrentBattle::getBattleType() == BattleType::CastleBattle;
    // Has to run before showButtons and showMembers, as both read the selected tab. A dungeon tab
    // that has lost its content would leave them with an empty list.
    if (!hasDungeon) tabs_.setSelected(Tab_field);
    tabsObj->setActive(hasDungeon);
    // During a siege both tabs are hidden, yet the selection stays and still decides what is
    // listed.
    Tab_field->object()->setActive(!isSiege);
    Tab_dungeon->object()->setActive(!isSiege && hasDungeon);
}

void PartyWidget::showButtons() {
    const bool inField = Tab_field->selected(), hasMembers = !shown().empty();
    const auto most = static_cast<std::size_t>(Data::LoadedTable<GameParameters>().party.maxPartyNum);
    // The list includes the player himself. If maxPartyNum were 4, a master could invite with 3
    // entries shown but not with 4. Whoever has no party must found one first, since isMaster is
    // false for an empty list.
    const bool mayInvite = inField && isMaster() && shown().size() < most;
    Btn_Create->object()->setActive(inField && !hasMembers);
    Btn_Invite->object()->setActive(mayInvite && maximized_);
    Btn_InviteMinimized->object()->setActive(mayInvite && !maximized_);
    Btn_Minimize->object()->setActive(hasMembers && maximized_);
    // The question about a new party goes away once members have arrived, or when the player turns
    // to the dungeon tab.
    if (hasMembers || !inField) createConfirm->Show(false);
    Tab_Public->object()->setActive(hasMembers && inField && maximized_);
    // Whether the party is public is read from its id, so no separate flag has to be kept in step.
    Tab_Public->setSelected(Uid::IsPartyPublic(fieldPartyId_));
}

void PartyWidget::showMembers() {
    grid->Scroll()->object()->setActive(!shown().empty());
    dungeonWidgetAnchor->setActive(Tab_dungeon->selected());
    companyWidget->object()->setActive(companyWidget->IsActivated() && Tab_dungeon->selected());
    grid->SetData<PartyMemberWidget>(
        *shown(), [this](const auto& member, PartyMemberWidget& row) { DoSetMember(*member, row); });
    // An open menu is filled and placed anew, since its member may have changed, moved to another
    // row or left.
    if (popUp->object()->activeSelf()) ShowPopUp(popUp->teamId);
}
void PartyWidget::DoSetMember(const PartyMember& member, PartyMemberWidget& row) {
    // The braces fill PartyMemberWidget::Look by position: master, field party, maximized,
    // disabled. Reordering its fields would swap these flags silently, all four being bool.
    row.Set(member.teamId, member.state,
            {PartyManager::instance().IsMaster(member), Tab_field->selected(), maximized_,
             shouldShowDungeonTab()},
            [this](uint64_t teamId) { OnSelectMember(teamId); });
}

// --- Taps on members ---

void PartyWidget::OnSelectMember(uint64_t teamId) {
    maximized_ ? ShowPopUp(teamId) : AnimateSlide(true);
}

void PartyWidget::ShowPopUp(uint64_t teamId) {
    const auto found = std::ranges::find(*shown(), teamId, [](const auto& each) { return each->teamId; });
    // A member who has left, or of whom no state is known, cannot be shown, so the menu closes.
    if (found == shown()->end() || !(*found)->state) return popUp->Close();
    const PartyMember& member = **found;
    // Written into the state that the member points to, before the menu takes its copy.
    member.state->teamId = teamId;
    popUp->Show(teamId, *member.state, isMaster(), Tab_field->selected());
    const auto place = static_cast<float>(found - shown()->begin());
    const Rect &panel = Rect::of(*object()), &menu = Rect::of(*popUp->object());
    constexpr float gap = 8;
    const float beside = isAtTheLeft() ? panel.size().x + gap : -menu.size().x - gap;
    // With a panel 200 wide at the left, the menu stands at x = 208; at the right, a menu 180 wide
    // stands at -188. For the third row, place 2, and cells 50 high, y is -25 - 100 = -125.
    Rect::of(*popUp->object()).anchoredPosition = {beside, -25 - grid->cellSize.y * place};
}

void PartyWidget::AnimateSlide(bool maximize) {
    maximized_ = maximize;
    // Closed before the redraw, because showMembers would open an active menu again at its
    // member's row.
    popUp->Close();
    Invalidate();
}

} // namespace game
