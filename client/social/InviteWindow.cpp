/*
 * Lists players from one of several sources and reports a tap on a row's button to the context
 * that opened the window. Show stores the context and settles on a tab that it allows;
 * DoInvalidate then shows the allowed tabs and fills the grid from the chosen source. Each row
 * fetches its own card through AvatarManager, so names may appear after the list does.
 */
#include "client/social/InviteWindow.h"

#include <algorithm>

#include "client/net/stores/AvatarManager.h"
#include "client/net/stores/DataStore.h"
#include "client/net/stores/FriendList.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/texts/MonsterDescTool.h"
#include "records/guild/AvatarGuildSchema.h"
#include "records/guild/GuildMemberInfo.h"
#include "records/guild/GuildSchema.h"

namespace game {

AUTHORED(InviteWindow, ModalWindow, tab_Friend, tab_Guild, tab_Recents, tab_NearBy, userGrid, nobody)
AUTHORED(InviteUserItem, Component, portrait, tmp_name, tmp_level, Btn_invite)

using enum UserListTab;

const std::vector<UserListTab> InviteWindow::defaultTabs{Friend, Guild, Recents, NearBy};
const std::vector<UserListTab> InviteWindow::guildOnlyTabs{Guild};

TabMenu* InviteWindow::buttonOf(UserListTab tab) const {
    switch (tab) {
        case Friend:
            return tab_Friend;
        case Guild:
            return tab_Guild;
        case Recents:
            return tab_Recents;
        case NearBy:
            return tab_NearBy;
        default:
            return nullptr;
    }
}

void InviteWindow::onCreate() {
    for (const UserListTab tab : defaultTabs) {
        // The callbacks only note the tab and ask for a redraw; the list is built in DoInvalidate.
        buttonOf(tab)->callback = [this, tab](TabMenu&) {
            selectedUserTab_ = tab;
            Invalidate();
        };
    }
    if (Session* const session = Session::instance())
        session->friendList->Subscribe(this, [this](const auto&) { Invalidate(); });
}

void InviteWindow::Show(IInviteContext& context) {
    inviteContext_ = &context;
    const auto& tabs = context.tabs();
    // The tab of the last visit is kept if this context offers it. After Friend, a context with
    // guildOnlyTabs moves to Guild. The first visit starts from Block, which neither of the
    // default lists holds, so it takes the first tab. The context must offer at least one.
    if (!std::ranges::count(tabs, selectedUserTab_)) selectedUserTab_ = tabs.front();
    Show(true);
}

// --- Who is in a list ---

// Those who only wait for admission are no members.
static std::vector<uint64_t> members() {
    std::vector<uint64_t> ids;
    const DataStore& store = DataStore::instance();
    for (const auto& member : store.getGuildMembers(DataStore::myGuildId())) {
        // Compares ranks as numbers, so this relies on every admitted rank being at or above
        // Member and on applicants being below it.
        if (member->memberType >= static_cast<int32_t>(GuildSchema::MemberType::Member))
            ids.push_back(member->teamId);
    }
    return ids;
}

static std::vector<uint64_t> playersOf(UserListTab tab) {
    if (tab == Guild) return members();
    // The other three lists belong to the session, so one must exist here; the guild list does not
    // use it.
    FriendList& list = *Session::instance()->friendList;
    std::vector<uint64_t> ids;
    for (const auto& each : tab == Friend ? list.Friends() : tab == Recents ? list.Recents() : list.NearBys())
        ids.push_back(each->id);
    return ids;
}

void InviteWindow::DoInvalidate() {
    // Without a context there is nobody to take an invitation, so the window closes.
    if (!inviteContext_) return Show(false);
    for (const UserListTab tab : defaultTabs) {
        buttonOf(tab)->object()->setActive(std::ranges::count(inviteContext_->tabs(), tab));
        buttonOf(tab)->setSelected(tab == selectedUserTab_);
    }
    std::vector<uint64_t> players = playersOf(selectedUserTab_);
    // The player cannot invite himself. Removed before the check for an empty list, so a guild of
    // one shows nobody.
    std::erase(players, Session::teamId());
    nobody->setActive(players.empty());
    userGrid->SetData<InviteUserItem>(players, [this](uint64_t teamId, InviteUserItem& row) {
        row.Set(teamId);
        onClick(row.Btn_invite, [this, teamId] {
            // Checked again because the tap comes long after the row was filled.
            if (inviteContext_) inviteContext_->onInvite(teamId);
        });
    });
}

void InviteUserItem::Set(uint64_t teamId) {
    // Set before Get, which may call back at once; the callback compares against it.
    teamId_ = teamId;
    // Rows are reused, so the former player's details are cleared first; the new card may take a
    // while or never come.
    tmp_name->setText("");
    tmp_level->setText("");
    GUIHelper::setSprite(portrait, TexturePath());
    AvatarManager::Get(teamId, this, [this](uint64_t id, const auto& card) {
        // If the row changes from player 7 to player 9 while 7's card is on its way, that card is
        // ignored when it arrives.
        if (id == teamId_ && card) showCard(*card); // the row may have become another's
    });
}
void InviteUserItem::showCard(const AvatarGuildSchema& card) {
    tmp_name->setText(card.teamName);
    GUIHelper::setLevel(tmp_level, card.level);
    MonsterDescTool::SetPortraitIcon(portrait, card.raceType);
}

} // namespace game
