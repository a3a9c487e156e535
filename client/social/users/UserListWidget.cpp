/*
 * Fills one of two grids with the players of the chosen kind, and has its window drawn again when
 * the stores behind them change. Show is the entry: family kinds go to showFamily, which feeds the
 * store's records straight to familyUserGrid, and the others go through GetList to userGrid. The
 * widget keeps neither the kind nor the callbacks, so an event cannot refill the grid by itself:
 * redraw invalidates the window, whose DoInvalidate has to call Show again.
 */
#include "client/social/users/UserListWidget.h"

#include <algorithm>

#include "client/net/stores/DataStore.h"
#include "client/net/stores/FamilyList.h"
#include "client/net/stores/FriendList.h"
#include "client/social/family/FamilyUserListItem.h"
#include "client/ui/windows/Window.h"
#include "core/values/TeamIdName.h"
#include "messages/guild/Guilds.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/guild/GuildMemberInfo.h"
#include "records/social/FamilySchema.h"
#include "records/social/FriendType.h"

namespace game {

AUTHORED(UserListWidget, Component, userGrid, familyUserGrid)

// --- When it changes ---

void UserListWidget::onCreate() {
    for (Event<>* const changed : {&FriendList::changed, &FamilyList::changed})
        listen(*changed, [this] { redraw(); });
    listen(Session::onDungeonWaitingRoomChanged, [this] { redraw(); });
    listen(DataStore::onGuildMemberChangeEvent, [this](const auto&) { redraw(); });
    listen(DataStore::GuildInfoChanged, [this](bool) { redraw(); });
}

void UserListWidget::redraw() {
    auto* const window = object()->getInParents<WidgetWindow>();
    // A hidden widget asks for nothing: the next Show fills it from the stores as they are then.
    if (window && object()->active()) window->Invalidate();
}

// Gives the scroll area around a grid, so that the whole area is switched and not just its rows.
// Each grid must lie in a ScrollView.
static SceneObject& viewOf(const SmartGrid& grid) {
    return *grid.object()->getInParents<ScrollView>()->object();
}

void UserListWidget::Show(UserListTab kind, const UserListItem::InviteCallback& invite,
                          const std::function<bool(uint64_t teamId)>& isThere) {
    object()->setActive(true);
    // Relies on the order of UserListTab: the values up to Child must be just Family, Propose and
    // Child. showFamily takes whatever is neither Family nor Child for Propose.
    const bool isFamily = kind <= UserListTab::Child;
    viewOf(*userGrid).setActive(!isFamily);
    viewOf(*familyUserGrid).setActive(isFamily);
    if (isFamily) return showFamily(kind);
    const auto show = [invite, isThere](const UserListItem::User& user, UserListItem& row) {
        row.Set(user, invite);
        // Called for each row, since Set leaves the style of Btn_invite alone and a row used again
        // would keep that of the player before. Without isThere nobody counts as there.
        row.setThere(isThere && isThere(user->GetId()));
    };
    userGrid->SetData<UserListItem>(GetList(kind), show);
}

void UserListWidget::loadGuild(SceneObject* updatingIcon) {
    const uint64_t guildId = DataStore::myGuildId();
    const bool isNeeded = guildId != 0 && !DataStore::instance().getGuild(guildId);
    EngineHelper::setActive(updatingIcon, isNeeded);
    if (!isNeeded) return;
    // Runs on an answer and on an error alike, or the icon would stay on after a failed request.
    const auto over = [this, icon = Ref(updatingIcon)] {
        EngineHelper::setActive(icon, false);
        redraw();
    };
    NetMsg::GuildGetBasicInfo request;
    request.id = guildId;
    fetch(
        this, request, [over](const NetMsg::GuildGetBasicInfo::Result&) { over(); },
        [over](const ReqError&) { over(); });
}

void UserListWidget::showFamily(UserListTab kind) {
    const FamilyList& family = *Session::instance()->familyList;
    const auto show = [](const auto& each, FamilyUserListItem& row) { row.Set(each); };
    if (kind == UserListTab::Family) {
        familyUserGrid->SetData<FamilyUserListItem>(family.Families(), show);
    } else {
        const bool adopts = kind == UserListTab::Child;
        familyUserGrid->SetData<FamilyUserListItem>(adopts ? family.ChildRequest() : family.ProposeRequest(),
                                                    show);
    }
}

// --- Who is in it ---

namespace {

using Users = std::vector<UserListItem::User>;

template <class List>
Users withoutPlayer(const List& list) {
    Users users;
    for (const auto& each : list) {
        if (each->GetId() != Session::teamId()) users.push_back(each);
    }
    return users;
}

Users guildMembers() {
    using Member = GuildSchema::MemberType;
    const auto& joined = Session::instance()->guildJoinState;
    if (!GuildJoinStateSchema::hasJoinedGuild(joined.get(), Member::Member)) return {};
    Users members = withoutPlayer(DataStore::instance().getGuildMembers(DataStore::myGuildId()));
    std::erase_if(members, [](const UserListItem::User& each) { // who only applies
        // The cast to a reference throws std::bad_cast for another class, so what the store gives
        // as guild members must be GuildMemberInfo.
        const auto& member = dynamic_cast<const GuildMemberInfo&>(*each);
        return member.memberType < static_cast<int32_t>(Member::Member);
    });
    return members;
}

// Requests, then whom the player does not want to hear of any more.
Users requests() {
    Users users = withoutPlayer(Session::instance()->friendList->Request());
    // Somebody who has asked and is blocked would otherwise appear twice, as a request and as
    // blocked. This has to come before the copy below, or it would take out the blocked ones too.
    std::erase_if(users, [](const auto& each) { return UserListItem::BlockUserCheck(each->GetId()); });
    std::ranges::copy(UserListItem::GetBlockUserList(), std::back_inserter(users));
    return users;
}

// The players who were met lately, with what they are to the player now.
Users met(const FriendList::Infos& infos) {
    // The loop below has no check for the player's own id, unlike withoutPlayer, so this has to
    // come first.
    Session::instance()->friendList->forgetMet(Session::teamId());
    Users users;
    for (const auto& each : infos) {
        // Looked up at each call, because the row picks its buttons by it: who has become a Friend
        // since gets the button to remove him, not the one to add him.
        const FriendType type = Session::instance()->friendList->IsFriend(each->id);
        users.push_back(std::make_shared<TeamIdName>(each->id, Text(), type));
    }
    return users;
}

// They get Married whatever the relation is; for that type UserListItem::Set shows neither
// Btn_addFriend nor Btn_breakRelation.
Users relatives() {
    Users users;
    for (const auto& member : Session::instance()->familyList->Families()) {
        users.push_back(std::make_shared<TeamIdName>(member->memberId, Text(), FriendType::Married));
    }
    return users;
}
Users askingForFamily(const FamilyList::Requests& requests) {
    Users users;
    for (const auto& request : requests) {
        const uint64_t id = request->GetOppositeTeamId(Session::teamId());
        users.push_back(std::make_shared<TeamIdName>(id, Text(), FriendType::Lover));
    }
    return users;
}

} // namespace

// Show never gets to the three family cases, since it hands those kinds to showFamily; they answer
// those who call this directly.
std::vector<UserListItem::User> UserListWidget::GetList(UserListTab kind) {
    FriendList& friends = *Session::instance()->friendList;
    const FamilyList& family = *Session::instance()->familyList;
    switch (kind) {
        case UserListTab::Family:
            return relatives();
        case UserListTab::Propose:
            return askingForFamily(family.ProposeRequest());
        case UserListTab::Child:
            return askingForFamily(family.ChildRequest());
        case UserListTab::Guild:
            return guildMembers();
        case UserListTab::Friend:
            return withoutPlayer(friends.Friends());
        case UserListTab::Request:
            return requests();
        case UserListTab::Block:
            return UserListItem::GetBlockUserList();
        case UserListTab::Recents:
            return met(friends.Recents());
        case UserListTab::NearBy:
            return met(friends.NearBys());
        case UserListTab::World:
            break;
    }
    return {};
}

} // namespace game
