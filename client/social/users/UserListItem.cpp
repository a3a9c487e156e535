#include "client/social/users/UserListItem.h"

#include "client/net/TellOnce.h"
#include "client/net/session/Session.h"
#include "client/net/stores/AvatarManager.h"
#include "client/net/stores/FriendList.h"
#include "client/social/chat/ChatWindow.h"
#include "client/social/users/AskAboutPlayer.h"
#include "client/social/users/InviteWindow.h"
#include "client/ui/text/TextLinks.h"
#include "client/ui/windows/IMainUI.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/avatars/AvatarWidget.h"
#include "core/values/TeamIdName.h"
#include "messages/friends/Friends.h"
#include "records/guild/AvatarGuildSchema.h"
#include "records/social/FriendType.h"

namespace game {

AUTHORED(UserListItem, Component, optional(avatar), optional(Btn_showDetail), optional(Btn_blockCencel),
         optional(Btn_breakRelation), optional(Btn_invite), optional(Btn_addFriend))

void UserListItem::onCreate() {
    onClick(object(), [this] { onClickWhisper(); });
    onClick(Btn_showDetail, [this] { TextLinks::get().showOtherChrInfo(teamId()); });
    onClick(Btn_blockCencel, [this] { OnBlockCancel(); });
    onClick(Btn_breakRelation, [this] { onClickBreak(); });
    onClick(Btn_addFriend, [this] { onAddFriend(); });
    onClick(Btn_invite, [this] {
        if (inviteCallback_) inviteCallback_(teamId());
    });
}

// Shows the button for what it does now.
static void offerAs(Button* button, bool shown, const char* word) {
    if (!EngineHelper::setActive(button, shown)) return;
    if (auto* const caption = button->object()->getInTree<Label>(true))
        caption->setText(textOf("users", word));
}

void UserListItem::Set(User user, InviteCallback invite, std::function<void()> onPhotoLoaded) {
    idName_ = std::move(user);
    inviteCallback_ = std::move(invite);
    if (avatar) avatar->Set(teamId(), teamName().get(), true);

    const FriendType type = idName_->GetFriendType();
    const bool isRequested = type == FriendType::Requested;
    EngineHelper::setActive(Btn_invite, inviteCallback_ != nullptr);
    EngineHelper::setActive(Btn_blockCencel, type == FriendType::Block);
    offerAs(Btn_addFriend, type == FriendType::None || isRequested, isRequested ? "accept" : "add");
    if (Btn_addFriend) Btn_addFriend->object()->need<Image>().style = inviteCallback_ ? "button" : "main";
    const bool isRequesting = type == FriendType::Requesting, isFriend = type == FriendType::Friend;
    offerAs(Btn_breakRelation, isRequested || isRequesting || isFriend,
            isRequested    ? "decline"
            : isRequesting ? "takeback"
                           : "remove");
    // Not in red while there is an invitation: the player would take it for the button that refuses it.
    if (Btn_breakRelation)
        Btn_breakRelation->object()->need<Image>().style = inviteCallback_ ? "button" : "danger";

    if (!onPhotoLoaded) return;
    AvatarManager::once(teamId(), this, [this, loaded = std::move(onPhotoLoaded)](uint64_t id, const auto&) {
        if (id == teamId()) loaded();
    });
}

void UserListItem::setThere(bool isThere) {
    if (Btn_invite) Btn_invite->object()->need<Image>().style = isThere ? "button" : "main";
}

// --- What a tap does ---

void UserListItem::onClickWhisper() {
    // No whispers to somebody who is blocked: the player would not see the answer.
    const bool isBlocked =
        !idName_ || idName_->GetFriendType() == FriendType::Block || BlockUserCheck(teamId());
    if (isBlocked) return;
    const uint64_t id = teamId();
    auto* const invitation = WindowManager::getOverlay<InviteWindow>(false);
    if (invitation && invitation->isActive()) { // it would lie over the chat, as the window below it
        invitation->Close();
        IMainUI::instance->openMainMenu();
    }
    ChatWindow::Show(id);
}

static const char* questionFor(FriendType type) {
    if (type == FriendType::Requesting) return "cancelfriendrequesting.confirm";
    return type == FriendType::Requested ? "declinefriendrequested.confirm" : "removefriend.confirm";
}

// The row may show somebody else by the time the player answers. Who has accepted meanwhile stays a friend.
void UserListItem::onClickBreak() {
    const FriendType asked = idName_->GetFriendType();
    askAboutPlayer(questionFor(asked), teamId(), [id = teamId(), asked](auto answer) {
        FriendList& friends = *Session::instance()->friendList;
        if (answer != MessageWindowResultType::Yes || friends.IsFriend(id) != asked) return;
        friends.Remove(id);
        NetMsg::FriendListRemoveRequest request;
        request.friendId = id;
        NetMsgExtension::Request(request);
    });
}

void UserListItem::onAddFriend() {
    NetMsg::FriendListAddRequest request;
    request.friendId = teamId();
    tellOnce(request);
}

// --- Blocked ones ---

bool UserListItem::BlockUserCheck(uint64_t teamId) {
    return mine().blockUserInfo.isBlock(teamId);
}

std::vector<UserListItem::User> UserListItem::GetBlockUserList() {
    std::vector<User> blocked;
    for (const auto& [id, name] : mine().blockUserInfo.blockList) {
        blocked.push_back(std::make_shared<TeamIdName>(id, name, FriendType::Block));
    }
    return blocked;
}

void UserListItem::OnBlockCancel() {
    const Text* const name = mine().blockUserInfo.blockList.find(teamId()); // other lists may have none
    if (!name) return;
    const auto answered = [self = Ref(this), id = teamId()](MessageWindowResultType answer) {
        if (answer != MessageWindowResultType::Yes) return;
        NetMsg::BlockUserRemove request;
        request.teamId = id;
        ask(self, request);
    };
    // Asks by the name that he has now, as in the row. The list keeps that of the day when he was blocked.
    AvatarManager::once(
        teamId(), this, [answered, before = *name](uint64_t, const AvatarManager::Card& card) {
            MessageWindow::ShowYesNo("chat.blockuserremove", answered, {card ? card->teamName : before});
        });
}

} // namespace game
