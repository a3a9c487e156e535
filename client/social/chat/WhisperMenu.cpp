/*
 * Shows one conversation with its partner's avatar and the buttons for befriending, blocking and
 * leaving. Show remembers the partner in teamId_, and the button handlers, registered once in
 * onCreate, read it when tapped. So they act on whoever was shown last.
 */
#include "client/social/chat/WhisperMenu.h"

#include "client/net/stores/AvatarManager.h"
#include "client/net/stores/FriendList.h"
#include "client/social/chat/ChatWindow.h"
#include "client/social/chat/LinesView.h"
#include "client/social/users/BlockUser.h"
#include "client/social/users/UserListItem.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/avatars/AvatarWidget.h"
#include "messages/friends/Friends.h"
#include "records/guild/AvatarGuildSchema.h"
#include "records/social/FriendType.h"

namespace game {

AUTHORED(WhisperMenu, Component, lines, notFriendIAvatarWidget, Btn_addFriend, Btn_blockUser, Btn_leave)

static void toChannels() {
    ChatWindow::Show(uint64_t{0});
}

void WhisperMenu::onCreate() {
    onClick(Btn_addFriend, [this] { onAddFriend(); });
    onClick(Btn_blockUser, [this] { BlockUser(teamId_, teamName_, toChannels); });
    onClick(Btn_leave, [this] { onLeave(); });
}

void WhisperMenu::Show(const WhisperManager::WhisperContainer& whispers,
                       ChatLogWidget::PickUserCallback onPickUser) {
    object()->setActive(true);
    // The name is dropped only when the partner changes. Otherwise the block question could carry
    // the former partner's name until the new card has come.
    if (std::exchange(teamId_, whispers.teamId) != whispers.teamId) teamName_ = {};
    notFriendIAvatarWidget->Set(teamId_);
    AvatarManager::Get(teamId_, this, [this](uint64_t id, const AvatarManager::Card& card) {
        // A card asked for an earlier partner may arrive after the switch to another, so its id is
        // compared with the current one.
        if (id == teamId_ && card) teamName_ = card->teamName;
    });
    const FriendType relation = Session::instance()->friendList->IsFriend(teamId_);
    // Offered only for relations that come before Friend in the enum. While a request is pending,
    // the condition fails and carries its own reason.
    offer(Btn_addFriend, relation < FriendType::Friend,
          need(relation != FriendType::Requesting, "friend.already_requested"));
    EngineHelper::setActive(Btn_blockUser, !UserListItem::BlockUserCheck(teamId_));
    lines->fill([&](SmartGridEx& grid) {
        // Each row's callback holds its own copy of onPickUser, so it does not depend on the
        // parameter of Show.
        grid.SetData<ChatLogWidget>(
            whispers.chatLogs,
            [onPickUser](const ChatLogWidget::Line& line, ChatLogWidget& row) { row.Set(line, onPickUser); });
    });
}

void WhisperMenu::onAddFriend() {
    NetMsg::FriendListAddRequest request;
    request.friendId = teamId_;
    NetMsgExtension::Request(request);
}

void WhisperMenu::onLeave() {
    // Removed first, so that the conversation is no longer listed when the window turns to the
    // channels.
    WhisperManager::instance().Remove(teamId_);
    toChannels();
}

} // namespace game
